#pragma once
#include "core/Members.h"
#include "engine/Engine.h"
#include "engine/device/Service.h"

namespace engine {

enum class ProductKind : uint8_t { Consumable, Lasting, Subscription };

enum class PurchaseFailure : uint8_t {
    NoPurchases,  // the player may not buy, or the store does not answer
    AnotherIsOpen,
    NoSuchProduct,
    BadSignature,
    Cancelled,  // by the player
    PaymentDeclined,
    BoughtTwice,
    Unknown
};

// Something that costs real money. The game names id, storeId, kind and title; the store knows the rest.
// Records, so that the game can report them to its server.
class Product : public Record {
public:
    RECORD(Product);
    MEMBER(0, id, Text);       // the game's own, the same in all stores
    MEMBER(0, storeId, Text);  // this store's
    MEMBER(0, kind, ProductKind);
    MEMBER(0, price, double);    // a store that has no price of its own takes the game's
    MEMBER(0, currency, Text);   // as "EUR"
    MEMBER(0, priceText, Text);  // as players of this country write it
    MEMBER(0, available, bool);
    MEMBER(0, title, Text);  // as players read it
};

class Purchase : public Record {
public:
    RECORD(Purchase);
    MEMBER(0, product, Ref<Product>);
    MEMBER(0, transaction, Text);
    MEMBER(0, buyer, Text);     // as named to `buy`; empty when that was not told
    MEMBER(0, time, DateTime);  // when `buy` was called, by the device's clock
};

// Sells products. Its events may come on any thread, with the game lock.
class Store : public Service<Store> {
public:
    virtual ~Store() = default;

    // Opens the store with what the game sells; `started` or `notStarted` follows.
    virtual void start(List<Ref<Product>> catalogue) = 0;
    Action<void()> started, notStarted;
    virtual List<Ref<Product>> products() const = 0;  // empty until it has started

    // The buyer is the game's account that shall have it: one device may play several. Either `bought` or
    // `notBought` follows.
    virtual void buy(const Ref<Product>& product, const Text& buyer = "") = 0;
    Action<void(Ref<Product>, PurchaseFailure)> notBought;
    // A purchase stays open until the game has delivered it and says so: an open one is told again at the
    // next start.
    Action<void(Ref<Purchase>)> bought;
    virtual void confirm(const Ref<Product>& product, const Text& buyer = "") = 0;

    // Tells lasting products and subscriptions of this player once more, as after changing the phone.
    virtual void restore(Action<void(bool)> done) = 0;
};

inline Store& store() { return Store::get(); }

}
