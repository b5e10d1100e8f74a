#include "widgets/items/ItemModel.h"
#include "account/C_DataManager.h"
#include "assets/AssetBundleLoading.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "engine/draw/Model.h"
#include "engine/scene/World.h"
#include "engine/view/ModelRenderer.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(ItemModel);

std::vector<Vec3> CornersOf(const SceneObject& model, bool withHidden) {
    std::vector<Vec3> corners;
    for (auto& body : model.getAllBelow<ModelRenderer>(withHidden))
        for (Vec3 corner : body->shape() ? body->shape()->triangles(2) : std::vector<Vec3>())
            corners.push_back(body->object()->toWorld(corner));
    return corners;
}

namespace {

using A = AssetsManager;

// Where the models of one kind come from.
struct Source {
    bool (A::*isHere)(int);
    bool (A::*isComing)(int);
    void (A::*download)(int);
    void (A::*listen)(int, A::Progress);
    void (A::*unlisten)(int, const A::Progress&);
    Ref<SceneObject> (A::*builtIn)(int);
    Ref<SceneObject> (A::*packaged)(int);
};

const Source& sourceOf(CollectItemType kind) {
    static constexpr Source weapons{&A::HaveFmWeapon,
                                    &A::HaveFmWeaponDownload,
                                    &A::DownloadAssetBundleFmWeaponById,
                                    &A::AddWeaponListener,
                                    &A::RemoveWeaponListener,
                                    &A::GetPrefabFmWeaponById,
                                    &A::GetBundlePrefabFmWeaponById};
    static constexpr Source turrets{&A::HaveFmTurret,
                                    &A::HaveFmTurretDownload,
                                    &A::DownloadAssetBundleFmTurretById,
                                    &A::AddTurretListener,
                                    &A::RemoveTurretListener,
                                    &A::GetPrefabFmTurretById,
                                    &A::GetBundlePrefabFmTurretById};
    static constexpr Source armors{&A::HaveFmArmor,
                                   &A::HaveFmArmorDownload,
                                   &A::DownloadAssetBundleFmArmorById,
                                   &A::AddArmorListener,
                                   &A::RemoveArmorListener,
                                   &A::GetPrefabFmArmorById,
                                   &A::GetBundlePrefabFmArmorById};
    static constexpr Source supporters{&A::HaveFmSupporter,
                                       &A::HaveFmSupporterDownload,
                                       &A::DownloadAssetBundleFmSupporterById,
                                       &A::AddSupporterListener,
                                       &A::RemoveSupporterListener,
                                       &A::GetPrefabFmSupporterById,
                                       &A::GetBundlePrefabFmSupporterById};
    return kind == CollectItemType::Turret      ? turrets
           : kind == CollectItemType::Armor     ? armors
           : kind == CollectItemType::Supporter ? supporters
                                                : weapons;
}

}

static int OwnMachineGun() {
    auto gun = ExtendedPlayerData::GetEquippedDunecrestWeapon(C_DataManager::GetAccountData(),
                                                              ConfigDataHelper::GetMachineGuns());
    return gun ? gun->WeaponID : 0;
}

static void MountGun(const SceneObject& turret, int gun) {
    auto& assets = *A::Instance();
    auto standIn = turret.findAnywhereBelow("StandInGun");
    if (!standIn || !gun || !assets.HaveFmWeapon(gun)) return;
    auto weapon = assets.GetPrefabFmWeaponById(gun);
    if (!weapon) weapon = assets.GetBundlePrefabFmWeaponById(gun);
    if (auto body = weapon ? weapon->find("Body") : nullptr)
        standIn->get<ModelRenderer>()->setModel(body->get<ModelRenderer>()->model());
}

void ItemModel::Load(CollectItemType kind, int id, const Ref<SceneObject>& parent) {
    int gun = kind == CollectItemType::Turret ? OwnMachineGun() : 0;
    if (model_ && kind == kind_ && id == id_ && gun == gun_ && parent == parent_) return onReady.run();
    Clear();
    gun_ = gun;
    kind_ = kind;
    id_ = id;
    parent_ = parent;
    auto assets = A::Instance();
    if (!assets) return;
    auto& from = sourceOf(kind);
    if ((*assets.*from.isHere)(id)) return DownloadProgress(1);
    (*assets.*from.listen)(id, {this, &ItemModel::DownloadProgress});
    if (!(*assets.*from.isComing)(id)) (*assets.*from.download)(id);
}

void ItemModel::Clear() {
    if (auto assets = A::Instance(); assets && id_ >= 0)
        (*assets.*sourceOf(kind_).unlisten)(id_, {this, &ItemModel::DownloadProgress});
    if (assetBundleLoading) assetBundleLoading->HideThis();
    if (model_) {
        model_->setActive(false);  // or it would be seen beside the next one for a frame
        destroy(model_);
    }
    model_ = nullptr;
    id_ = -1;
}

void ItemModel::DownloadProgress(float progress) {
    if (assetBundleLoading)
        progress == 1 ? assetBundleLoading->HideThis() : assetBundleLoading->SetValue(progress);
    if (progress != 1 || model_ || !parent_ || id_ < 0) return;
    auto& assets = *A::Instance();
    auto& from = sourceOf(kind_);
    auto prefab = (assets.*from.builtIn)(id_);
    if (!prefab) prefab = (assets.*from.packaged)(id_);
    if (!prefab) return;
    model_ = instantiate(prefab, parent_.get());
    for (auto& part : model_->getAllBelow<Renderer>(true)) part->object()->setLayer(parent_->layer());
    if (kind_ == CollectItemType::Turret) MountGun(*model_, gun_);
    model_->setActive(true);
    onReady.run();
}

}
