/*
 * Events of the battle are turned into markers on units and crates. Each marker comes from
 * TakeMarker, which draws on the pool in markers_, and is then bound by SetTargetIndicatorData; it
 * returns to the pool by releasing itself or through OnHideTarget. Spawned units are marked under
 * the bot panel, skills, poison and crates under the skill panel. The radar shows the common panel
 * for ten seconds and takes the warning arrows away meanwhile.
 */
#include "battle/hud/UITarget.h"
#include "battle/hud/Panel.h"
#include "battle/hud/UITargetIndicator.h"
#include "battle/hud/UIWarningManager.h"
#include "config/model/Skills.h"
#include "config/rules/Find.h"

namespace game {

REGISTER_COMPONENT(UITarget);

void UITarget::onCreated() {
    SocketO_RemoteSpawn->Register({this, &UITarget::GenerateTargetIndicator});
    for (auto& spawn : {SocketO_BossSpawn, SocketO_LocalSpawn})
        spawn->Register([this](Ref<SceneObject>) { Revalidate(); });
    SocketO_RemoteTakePoison->Register({this, &UITarget::OnRemoteTakePoison});
    SocketO_RemoteTakeSkill->Register([this](Ref<SceneObject> unit, Ref<Sprite> icon, int seconds) {
        OnBotAction(unit, icon, float(seconds));
    });
    SocketO_BotActionWaring->Register({this, &UITarget::OnBotAction});
    SocketO_AirDropSpawn->Register({this, &UITarget::OnAirDropSpawn});
    SocketO_MarkRemoteKill->Register({this, &UITarget::MarkRemoteKill});
    SocketO_Radar->Register({this, &UITarget::OnRadar});
    SocketO_HideTarget->Register({this, &UITarget::OnHideTarget});
}

// A marker is free while it follows nothing, so the caller has to bind it at once or the next call
// hands out the same one. The pool grows to the largest number in use at a time and does not
// shrink.
Ref<UITargetIndicator> UITarget::TakeMarker(const Ref<SceneObject>& root) {
    auto free = std::ranges::find_if(markers_, [](auto& marker) { return !marker->objectToFollow; });
    auto marker =
        free != markers_.end()
            ? *free
            : markers_.emplace_back(instantiate(uiTargetPrefab, root.get())->get<UITargetIndicator>());
    marker->Release();
    // A reused marker may still hang under the other root.
    marker->object()->setParent(root.get(), SceneObject::Keep::Local);
    return marker;
}

void UITarget::GenerateTargetIndicator(Ref<SceneObject> unit) {
    // The parent is compared too: a skill marker on the same unit does not stand in for its bot
    // marker.
    const bool isMarked = std::ranges::any_of(markers_, [&](auto& marker) {
        return marker->Follows(unit) && marker->object()->parent() == targetIndicatorBotPanelRoot.get();
    });
    if (unit && !isMarked)
        TakeMarker(targetIndicatorBotPanelRoot)->SetTargetIndicatorData(unit, nullptr, 0.f);
}

void UITarget::OnRemoteTakePoison(Ref<SceneObject> unit, Ref<Sprite> icon, Ref<SkillPoison> poison) {
    // There is no check for an earlier marker, so a second poison on the unit gets its own.
    if (unit && poison) TakeMarker(targetIndicatorSkillPanelRoot)->SetTargetIndicatorData(unit, icon, poison);
}

void UITarget::OnBotAction(Ref<SceneObject> unit, Ref<Sprite> icon, float seconds) {
    if (unit) TakeMarker(targetIndicatorSkillPanelRoot)->SetTargetIndicatorData(unit, icon, seconds);
}

void UITarget::OnAirDropSpawn(Ref<SceneObject> crate, Ref<Sprite> icon) {
    if (!crate) return;
    auto marker = TakeMarker(targetIndicatorSkillPanelRoot);
    marker->SetTargetIndicatorData(crate, nullptr, 0.f);
    // Has to follow the binding, which would replace the picture and the offset again.
    marker->SetIcon(icon);
}

void UITarget::Revalidate() {
    for (auto& marker : markers_) marker->ValidateIndicator();
}

void UITarget::MarkRemoteKill(Ref<SceneObject> unit, int time) {
    // The first marker on the unit is the one recoloured. A null unit is ruled out because it
    // would equal the empty target of a free marker.
    for (auto& marker : markers_)
        if (unit && marker->objectToFollow == unit) return marker->ChangeColor(time);
}

void UITarget::OnHideTarget(int house) {
    for (auto& marker : markers_)
        if (marker->IsMyBot(house)) marker->Release();
}

void UITarget::OnRadar() {
    if (!object()->isActive()) return;
    // The running sweep is stopped so that its end does not cut the new one short: a second call
    // after 6 seconds keeps the radar until second 16.
    stopRoutine(radar_);
    radar_ = startRoutine(DelayAim());
}

Routine UITarget::DelayAim() {
    auto sweep = [this](bool on) {
        if (auto arrows = UIWarningManager::Instance()) arrows->Show(!on);
        targetIndicatorPanelRoot->setActive(on);
    };
    // Markers of the dead are released and the ranks brought up to date before the panel shows.
    Revalidate();
    sweep(true);
    co_await seconds(10);
    sweep(false);
}

}
