// Versions and data files for clients whose mirrors failed, store purchases, and facts that are only noted.
#include "server/Files.h"
#include "config/model/Connection.h"
#include "config/model/Events.h"
#include "config/model/Store.h"
#include "config/model/Telemetry.h"
#include "config/model/Versions.h"
#include "config/rules/Quests.h"
#include "server/Events.h"
#include "server/Rules.h"
#include "server/Store.h"
#include <charconv>

namespace server {

// Sends stored data files to callers that pass the service check, turns a reported store purchase
// into a mail holding its goods, and keeps some client reports as plain notes. A purchase runs
// through deliver: it finds the product, refuses a transaction it has already recorded, collects
// the goods with goodsOf and adds the mail to the player's Purchases, from which the mail rules
// let him claim it. Gold offers that were running at the time of purchase are used up on the way,
// and a subscription also gets a paid period.
static Ref<GetSharedDataResponseData> dataFile(Call& call, GetSharedDataRequestData& request,
                                               const char* name) {
    call.requireService(request.User, request.Pass);
    auto bytes = call.files.read(name);
    require(bytes.has_value(), ReturnCode::NotFound);
    auto reply = make<GetSharedDataResponseData>();
    reply->data = toBytes(*bytes);
    return reply;
}

static Ref<GetMetaFileCollectionResponseData> manifest(Call& call,
                                                       GetMetaFileCollectionRequestData& request) {
    // The check comes before the read, so a caller that it refuses does not learn whether the file
    // exists.
    call.requireService(request.User, request.Pass);
    auto reply = make<GetMetaFileCollectionResponseData>();
    auto bytes = call.files.read("meta_collection.bytes");
    require(bytes.has_value(), ReturnCode::NotFound);
    // Unlike the other data files, this one is decoded and sent as an object, so its content has
    // to match MetaFileCollection.
    reply->metaData = codec::decode<MetaFileCollection>(*bytes);
    return reply;
}

// ---- store purchases

static Ref<StoreProduct> productOf(Call& call, const Text& storeId) {
    auto& products = need(call.config.StoreProductConfig).ProductIDByPlatform;
    // The whole table is searched by one kind of id before the next, so a match on IndipendentID
    // wins over another product's store id. Null means that no column holds the id, which lets
    // deliver try its second one.
    for (auto member : {&StoreProduct::IndipendentID, &StoreProduct::AndroidID, &StoreProduct::IosID})
        if (auto product = find(products, member, storeId)) return product;
    return nullptr;
}

// Bonuses of periods that run at once add up. So who buys a subscription that still runs gets a longer one:
// the new period takes up what is left of those before.
static void addPeriod(Call& call, const Text& id, const IAPProduct& sold, const Text& transaction) {
    // Stays null without a config or a matching pack; the period then lasts 30 days.
    auto pack = call.config.SubscriptionPackConfig
                    ? find(call.config.SubscriptionPackConfig->Config, &SubscriptionPack::ID, sold.ItemID)
                    : nullptr;
    auto& periods = call.info().SubAmount;
    // The loop and the add below need a list under this id, also for the first purchase.
    if (!periods.has(id)) periods.set(id, List<Ref<SubscriptionStatus>>::empty());
    auto period = make<SubscriptionStatus>();
    // Milliseconds since 1970. Starting from now means that periods which have already ended add
    // nothing.
    period->Time = (call.now.ticks() - DateTime::UnixEpoch) / TimeSpan::Millisecond;
    // Takes the latest end and sets the earlier ones to 0, so that no remaining time counts twice.
    // With now at day 100, an earlier end at day 110 and a pack of 30 days, the new period ends at
    // day 140.
    for (auto& earlier : periods[id]) period->Time = std::max(period->Time, std::exchange(earlier->Time, 0));
    constexpr int64_t Day = TimeSpan::Day / TimeSpan::Millisecond;
    period->Time += Day * (pack && pack->DayAmount > 0 ? pack->DayAmount : 30);
    period->TransactionID = transaction;
    periods[id].add(period);
}

// The report may come long after the player has bought. The receipt tells how many seconds ago that was.
static DateTime boughtAt(const Call& call, const OrvaneProduct& bought) {
    auto receipt = bought.receipt.view();
    // Stays 0 when the receipt does not start with a number or the number does not fit an int; the
    // purchase then counts as made now. Text after the digits is ignored, and a negative number is
    // raised to 0 below, so that no purchase lies in the future.
    int ago = 0;
    std::from_chars(receipt.data(), receipt.data() + receipt.size(), ago);
    return call.now.addSeconds(-std::max(ago, 0));
}

// What the player's gold offers of that time add to a product, an amount or a share of its own gold. That
// uses them up.
static List<Ref<RewardItem>> extraGold(Call& call, const IAPProduct& sold, DateTime when) {
    auto extras = List<Ref<RewardItem>>::empty();
    // Leaves before any offer is marked, so buying something else does not cost the player his
    // gold offers.
    if (sold.ProductType != IAPProductType::Gold) return extras;
    // Shares are reckoned from the first reward alone; without rewards they come to 0.
    int gold = count(sold.Rewards) ? sold.Rewards[0]->QuantityMin : 0;
    for (auto& offer : goldOffers(call.player(), call.config, when)) {
        int product = at(offer.running.event->Parameters, 1);  // 0: any
        auto effect = at(offer.running.event->ItemEffects, 0);
        // Skipped before the offer is marked, so one that is meant for another product stays
        // available.
        if (!effect || (product && product != sold.ID)) continue;
        // The start is stored with the key, which tells this run of the offer from a later one.
        call.player().UsedGoldOffers.set(offer.key, offer.running.start);
        // A copy, because the lines below change it and the effect belongs to the config.
        auto extra = make<RewardItem>(*effect);
        if (effect->RewardType == RewardType::Scale) {
            extra->RewardType = RewardType::Currency;
            // A percentage, rounded down: 20 on a product of 550 gold adds 110. Equal bounds leave
            // nothing to chance.
            extra->QuantityMin = extra->QuantityMax = gold * effect->QuantityMin / 100;
        }
        extras.add(extra);
    }
    return extras;
}

static List<Ref<RewardItem>> goodsOf(Call& call, const IAPProduct& sold, DateTime when) {
    constexpr int ShownLonger = 10;  // seconds; an offer does not leave the screen the moment it ends
    auto extras = extraGold(call, sold, when);
    // Looks back only when the first search found nothing and so marked nothing. For an offer that
    // ended at 12:00:00 and a purchase at 12:00:06, the second search asks for 11:59:56 and finds
    // it.
    if (extras.isEmpty()) extras = extraGold(call, sold, when.addSeconds(-ShownLonger));
    // Copied so that the extras do not end up in the config's own reward list.
    auto goods = orEmpty(sold.Rewards).copy();
    for (auto& extra : extras) goods.add(extra);
    return goods;
}

// Delivers what was bought as a purchase mail, once for each transaction.
static void deliver(Call& call, OrvanePurchaseEventArgs& purchase) {
    auto& player = call.player();
    auto& bought = need(purchase.purchasedProduct);
    auto product = productOf(call, need(bought.definition).id);
    // The report carries two ids for the product; the store's own is tried when the general one is
    // unknown.
    if (!product) product = productOf(call, bought.definition->storeSpecificId);
    auto sold =
        find(need(call.config.IAPProductConfig).Config, &IAPProduct::ProductID, need(product).IndipendentID);
    // Both ids are kept in the mail, and the transaction is also what tells a repeated report from
    // a new one, so it may not be empty.
    require(!bought.transactionID.isEmpty() && isId(bought.transactionID.view()) &&
                isId(bought.definition->id.view()),
            ReturnCode::InvalidArguments);
    // Stands before the goods are collected, so a repeated report uses up no offers and moves no
    // counters.
    require(!player.Transactions.contains(bought.transactionID), ReturnCode::TransactionWasCompleted);
    player.Transactions.add(bought.transactionID);

    auto goods = goodsOf(call, need(sold), boughtAt(call, bought));
    // The test sees the count from before the increment, so FirstPayment is set by the first
    // purchase alone.
    if (!player.Profile->PaymentCount++) player.FirstPayment = call.now;
    player.HasStarterPack |= sold->ProductType == IAPProductType::StartPack;
    player.Profile->LastTimePayment = call.now;
    player.Profile->TimePlayedLastPayment = 0;
    call.count(questsOfSpending(CurrencyId::Money, 1));  // purchases, not their price
    bool isSubscription = sold->ProductType == IAPProductType::SubscriptionPack;
    // Periods are kept under IndipendentID, so purchases of one product through different stores
    // extend each other.
    if (isSubscription) addPeriod(call, product->IndipendentID, *sold, bought.transactionID);

    auto mail = make<MailRewardIAP>();
    // ClaimMailPurchase finds the mail by this id; the check on Transactions keeps it unique.
    mail->MailObjectID = bought.transactionID;
    mail->Title = "Purchase Successful!";  // the game puts these two texts into its language
    mail->Message = "Thank you for your purchase, you can claim all your items here!";
    mail->TimeReceiveUTC = call.now;
    mail->Reward = goods;
    // An opened mail is shown but cannot be claimed, since claim refuses it.
    mail->WasOpened = isSubscription;  // its goods come with the paid period
    mail->ProductID = bought.definition->id;
    player.Purchases.add(mail);
}

// ---- notes

template <class Request>
static void addNote(Rules& rules, const api::Operation<Request, void>& operation, const char* kind) {
    // Only the pointer is captured, so kind has to outlive the rules; string literals do.
    rules.add(operation, [kind](Call& call, Request& request) {
        std::string text = codec::toJson(Ref<Request>(&request));
        // Measures the finished JSON, with field names and escapes, not the bare values.
        require(text.size() <= LargestNote, ReturnCode::AmountOutOfBounds);
        // Reports may arrive before anyone has signed in; those are filed under the device.
        call.store.note(call.who ? call.info().AccountID : call.device, kind, text, call.now);
    });
}

void addFileRules(Rules& rules) {
    rules.add(api::GetVersion, [](Call& call, GetVersionRequestData&) {
        auto reply = make<GetVersionResponseData>();
        reply->versionData = call.config.Version;
        return reply;
    });
    rules.add(api::GetSharedData, [](Call& call, GetSharedDataRequestData& request) {
        return dataFile(call, request, "shared_data.bytes");
    });
    rules.add(api::GetBattleData, [](Call& call, GetSharedDataRequestData& request) {
        return dataFile(call, request, "battle_data.bytes");
    });
    rules.add(api::GetMetaCollection, manifest);

    rules.add(api::LogPurchaseDone, deliver);
    addNote(rules, api::LogPurchase, "purchase begun");
    addNote(rules, api::LogPurchaseFail, "purchase failed");
    addNote(rules, api::LogPlayerInfo, "device");
    addNote(rules, api::LogPlayerVersion, "version");
    addNote(rules, api::LogSessionInfo, "session");
    rules.add(api::GetTrackingSystem, [](Call&, GetTrackingConfigRequestData&) {
        return make<GetTrackingConfigResponseData>();  // all switches off: the game stays quiet
    });

    rules.add(api::GetBotName, [](Call& call, APIGetBotNameRequestData& request) {
        auto reply = make<APIGetBotNameResponseData>();
        reply->Names = List<Text>::empty();
        // A negative count gives an empty list and 5000 gives 100 names. Each is drawn on its own,
        // so names may repeat.
        for (int i = 0; i < std::clamp(request.Count, 0, 100); ++i)
            reply->Names.add("Player" + std::to_string(call.random.range(1000, 9999)));
        return reply;
    });
}

}
