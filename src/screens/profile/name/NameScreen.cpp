/*
 * Shared behaviour of a screen with a nickname field and a region picker. On awake the region
 * names and flags are read into two parallel lists, which the getters bound in SocketLink hand to
 * the picker; the picker answers through DisplayRegion. Each update strips forbidden characters
 * from the field and colours the rules for a moment, while RefusesName is the check that shows a
 * hint and a popup.
 */
#include "screens/profile/name/NameScreen.h"
#include "assets/AssetsManager.h"
#include "config/model/Connection.h"
#include "config/model/api/Envelope.h"
#include "screens/profile/name/NicknameRules.h"
#include "state/queries/Connection.h"
#include "text/Format.h"
#include "text/Phrase.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(NameScreen);

void NameScreen::OnComponentAwake() {
    ShowHint(false);
    // The label's own colour is kept before PointAtRules can change it, since CalmRules has
    // nothing else to restore.
    if (rulesTxt) rulesColor_ = rulesTxt->get<Label>()->color();
    ReadRegions();  // the picker asks for them as soon as it is created
}

void NameScreen::SocketLink() {
    auto& o = *SocketO;
    using C = NameScreen;
    o.CurrentName->Register({this, &C::GetCurrentName});
    o.ListName->Register({this, &C::GetRegionNames});
    o.ListSprite->Register({this, &C::GetRegionSprites});
    o.RegionAmount->Register({this, &C::GetRegionAmount});
    o.DisplayRegion->Register({this, &C::DisplayRegion});
    o.DisplayAvatar->Register({this, &C::DisplayAvatar});
}

void NameScreen::OnComponentCreate() {
    Nickname->setLimit(NicknameRules::Longest);
    Nickname->onChange.add({this, &NameScreen::NameChanged});
}

void NameScreen::OnComponentUpdate() {
    Text cleaned = NicknameRules::Cleaned(Nickname->text());
    // Nothing is written back when the text already fits, so the rules light up only if a
    // character was dropped: "ab c" becomes "abc" and lights them, "abc" does not.
    if (cleaned == Nickname->text()) return;
    Nickname->setText(cleaned);
    PointAtRules();
}

void NameScreen::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- region

void NameScreen::ReadRegions() {
    auto connection = ConfigDataHelper::GetAPIConnectionConfig();
    auto assets = AssetsManager::Instance();
    if (!connection || !connection->ListRegion) return;
    for (auto& region : connection->ListRegion) {
        nameList.add(region->Name);
        // A flag is added even when it is null, so that entry i of both lists stays the same
        // region for FlagOf.
        spriteList.add(assets ? assets->GetSpriteFlagByName(region->Name) : nullptr);
    }
}

Ref<Sprite> NameScreen::FlagOf(const Text& region) const {
    for (int i = 0; i < nameList.size(); ++i)
        if (nameList[i] == region) return spriteList[i];
    return nullptr;
}

void NameScreen::DisplayRegion(Text region, Ref<Sprite> flag) {
    SelectedRegionName = region;
    SelectedRegionImage->setPicture(flag);
}

// ---- name

void NameScreen::NameChanged(Text name) {
    ShowHint(false);
    if (countTxt) countTxt->setText(Format("{0} / {1}", int(name.size()), NicknameRules::Longest));
}

// A character was not taken: the rules say why.
void NameScreen::PointAtRules() {
    constexpr float Long = 2;  // seconds
    if (!rulesTxt) return;
    rulesTxt->get<Label>()->setColor(Hint->color());
    // A call still pending would calm the rules too soon after a further bad character, so the two
    // seconds start anew.
    cancelCall({this, &NameScreen::CalmRules});
    callLater({this, &NameScreen::CalmRules}, Long);
}
void NameScreen::CalmRules() { rulesTxt->get<Label>()->setColor(rulesColor_); }

void NameScreen::Refuse(const Phrase& reason) {
    Hint->setText(reason());
    ShowHint(true);
    SocketO->ShowPopupOk->Publish(reason());
}

bool NameScreen::RefusesName(const Text& name) {
    if (name.isEmpty())
        Refuse(PopupContent::name_empty);
    else if (!NicknameRules::IsGood(name))
        Refuse(PopupContent::name_invalid);
    else
        return false;
    return true;
}

void NameScreen::ShowHint(bool visible) {
    Hint->object()->setActive(visible);
    if (rulesTxt) rulesTxt->setActive(!visible);
}

}
