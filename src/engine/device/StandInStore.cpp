#include "engine/device/StandInStore.h"
#include "engine/Log.h"
#include "engine/device/StoreSheet.h"
#include "engine/files/KeptText.h"
#include "engine/scene/World.h"
#include <random>

namespace engine {

StandInStore::StandInStore(std::filesystem::path file) : file_(std::move(file)) { load(); }

void StandInStore::start(List<Ref<Product>> catalogue) {
    answer([this, catalogue = std::move(catalogue)] {
        if (!starts) {
            auto tell = notStarted;
            return tell();
        }
        products_ = List<Ref<Product>>::empty();
        for (auto& wanted : catalogue) {
            if (find(wanted->id.view())) continue;
            auto product = make<Product>(*wanted);
            if (product->price <= 0) product->price = 0.99;
            char text[32];
            std::snprintf(text, sizeof text, "$%.2f", product->price);
            product->priceText = text;
            product->currency = "USD";
            product->available = true;
            products_.add(product);
        }
        auto tellStarted = started;
        tellStarted();
        for (auto& sale : sales_)
            if (sale.open) tell(sale);
    });
}

Ref<Product> StandInStore::find(std::string_view id) const {
    for (auto& product : products_)
        if (product->id.view() == id) return product;
    return nullptr;
}

void StandInStore::buy(const Ref<Product>& wanted, const Text& buyer) {
    auto product = find(wanted->id.view());
    auto now = DateTime::utcNow();
    if (!sheet || !product) return sell(wanted, buyer, now);
    auto object = instantiate(sheet);
    object->setSurvivesSceneChange(true);
    auto question = object->get<StoreSheet>();
    question->product->setText(product->title);
    question->price->setText(product->priceText);
    question->answered = [this, wanted, buyer, now](bool buys) {
        World::get().suspend(nullptr);
        if (buys) return sell(wanted, buyer, now);
        raise([this, wanted] {  // he may press again at once
            auto tell = notBought;
            tell(wanted, PurchaseFailure::Cancelled);
        });
    };
    World::get().suspend([](double) {}, true);
}

void StandInStore::sell(const Ref<Product>& wanted, const Text& buyer, DateTime time) {
    answer([this, wanted, buyer, time, refused = refusal] {
        auto product = find(wanted->id.view());
        auto problem = refused;
        if (!product) problem = PurchaseFailure::NoSuchProduct;
        for (auto& sale : sales_) {
            if (sale.product != wanted->id.view()) continue;
            if (sale.open && sale.buyer == buyer.view()) problem = PurchaseFailure::AnotherIsOpen;
            if (!sale.open && wanted->kind == ProductKind::Lasting) problem = PurchaseFailure::BoughtTwice;
        }
        if (problem) {
            auto tell = notBought;
            return tell(wanted, *problem);
        }
        std::random_device random;
        std::string transaction = std::to_string(random()) + std::to_string(random());
        sales_.push_back({product->id.str(), transaction, buyer.str(), time, true});
        save();
        tell(sales_.back());
    });
}

void StandInStore::tell(const Sale& sale) {
    auto purchase = make<Purchase>();
    purchase->product = find(sale.product);
    purchase->transaction = sale.transaction;
    purchase->buyer = sale.buyer;
    purchase->time = sale.time;
    if (purchase->product)
        raise([this, purchase] {
            auto tell = bought;
            tell(purchase);
        });
}

void StandInStore::confirm(const Ref<Product>& product, const Text& buyer) {
    std::erase_if(sales_, [&](Sale& sale) {
        if (sale.product != product->id.view() || sale.buyer != buyer.view()) return false;
        sale.open = false;
        return product->kind == ProductKind::Consumable;
    });
    save();
}

void StandInStore::restore(Action<void(bool)> done) {
    answer([this, done = std::move(done)] {
        for (auto& sale : sales_)
            if (!sale.open) tell(sale);
        raise([done] { done(true); });
    });
}

// ---- the file: a line for each sale, "open" or "owned", transaction:buyer:time and product. The time is in
// seconds since 1970; lines of earlier versions lack it, and perhaps the buyer.

void StandInStore::load() {
    std::istringstream lines(readKept(file_).value_or(""));
    for (std::string state, deal, product;
         lines >> state >> deal && std::getline(lines >> std::ws, product);) {
        std::istringstream parts(deal);
        std::string transaction, buyer;
        std::getline(parts, transaction, ':');
        std::getline(parts, buyer, ':');
        double time = DateTime::utcNow().unixSeconds();
        parts >> time;
        sales_.push_back({product, transaction, buyer, DateTime::fromUnixSeconds(time), state == "open"});
    }
}

void StandInStore::save() const {
    std::string text;
    for (auto& sale : sales_)
        text += (sale.open ? "open " : "owned ") + sale.transaction + ":" + sale.buyer + ":" +
                std::to_string(int64_t(sale.time.unixSeconds())) + " " + sale.product + "\n";
    guarded("store", [&] { writeKept(file_, text); });
}

}
