/*
 * Builds one toggle row per region, filters the rows by typed letters and publishes the region
 * whose toggle is switched on. The rows themselves hold the state: Search matches their object
 * names, and ShowCurrent looks for the toggle that is on.
 */
#include "screens/profile/name/C_RegionList.h"
#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"
#include "text/Casing.h"

namespace game {

REGISTER_COMPONENT(C_RegionListItem);
REGISTER_COMPONENT(C_RegionList);

void C_RegionList::OnComponentCreate() {
    auto names = SocketI->GetListName->Call();
    auto flags = SocketI->GetListSprite->Call();
    Text current = SocketI->GetCurrentName->Call();
    if (!names || !flags) return;  // the screen has nobody yet who wants a region
    // The smallest count wins, so no index runs past a list: 200, 198 and 195 give 195 rows.
    int count = std::min({SocketI->GetRegionAmount->Call(), names.size(), flags.size()});
    for (int i = 0; i < count; ++i) AddRow(names[i], flags[i], names[i] == current);
    SearchInput->onEnd.add([this](const Text&) { Search(); });
    SearchBtn->onClick.add({this, &C_RegionList::Search});
    ShowCurrent();
}

void C_RegionList::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_RegionList::AddRow(const Text& region, const Ref<Sprite>& flag, bool isCurrent) {
    auto row = instantiate(RegionItem, Container.get());
    row->setName(region);
    auto item = row->get<C_RegionListItem>();
    item->RegionName->setText(region);
    item->RegionImage->setPicture(flag);
    auto choice = row->get<Toggle>();
    // Set silently, and before the listener is added, so building the list publishes nothing.
    choice->setOnSilently(isCurrent);
    choice->onChange.add([push = SocketO->PushRegion, region, flag](bool on) {
        if (on) push->Publish(region, flag);
    });
}

void C_RegionList::Search() {
    Text letters = toLower(SearchInput->text());
    // Empty letters match every row, which brings the full list back.
    for (auto& row : Container->children())
        row->setActive(toLower(row->name()).view().find(letters.view()) != std::string_view::npos);
    ShowCurrent();
}

void C_RegionList::ShowCurrent() {
    Rectangle::of(*list->object())->layOut();
    Area rows = Rectangle::of(*Container)->area();
    float seen = Rectangle::of(*list->object())->size().y, fromTop = 0;
    for (auto& row : Container->children())
        if (row->isSelfActive() && row->get<Toggle>()->isOn())
            fromTop = rows.y + rows.h - Rectangle::of(*row)->areaIn(*Container).middle().y;
    // With rows 1000 high, 400 visible and the row's middle at 500, this gives (500 - 200) / 600 =
    // 0.5. The max avoids dividing by zero when all rows fit.
    list->setPosition({0, clamp01((fromTop - seen / 2) / std::max(rows.h - seen, 1.f))});
}

}
