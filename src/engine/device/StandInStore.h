#pragma once
#include "engine/device/StandIn.h"
#include "engine/device/Store.h"
#include <filesystem>
#include <optional>

namespace engine {

// A store that takes no money. It remembers open purchases and what lasts in a file, across restarts.
class StandInStore : public Store, public StandIn {
public:
    explicit StandInStore(std::filesystem::path file);

    Ref<SceneObject> sheet;  // a template with a StoreSheet; without one it sells without asking

    // ---- what tests choose
    bool starts = true;
    std::optional<PurchaseFailure> refusal;  // of the purchases to come

    void start(List<Ref<Product>> catalogue) override;
    List<Ref<Product>> products() const override { return products_; }
    void buy(const Ref<Product>& product, const Text& buyer) override;
    void confirm(const Ref<Product>& product, const Text& buyer) override;
    void restore(Action<void(bool)> done) override;

private:
    struct Sale {
        std::string product, transaction, buyer;
        DateTime time;
        bool open;
    };
    Ref<Product> find(std::string_view id) const;
    void sell(const Ref<Product>& wanted, const Text& buyer, DateTime time);
    void tell(const Sale& sale);
    void load();
    void save() const;

    std::filesystem::path file_;
    List<Ref<Product>> products_ = List<Ref<Product>>::empty();
    std::vector<Sale> sales_;
};

}
