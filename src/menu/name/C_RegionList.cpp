/*
 * Fills the region picker with one row per region when it is created, and publishes the name and
 * flag of a row that is switched on.
 */
#include "menu/name/C_RegionList.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(C_RegionListItem);
REGISTER_COMPONENT(C_RegionList);

void C_RegionList::OnComponentCreate() {
    auto names = SocketI->GetListName->Call();
    auto flags = SocketI->GetListSprite->Call();
    Text current = SocketI->GetCurrentName->Call();
    // The shortest of the three counts ends the loop: with 10, 10 and 9 there are 9 rows. Null
    // names give none.
    for (int i = 0; names && i < std::min({SocketI->GetRegionAmount->Call(), names.size(), flags.size()});
         ++i) {
        auto row = instantiate(RegionItem, Container.get());
        row->setName(names[i]);
        auto item = row->get<C_RegionListItem>();
        item->RegionName->setText(names[i]);
        item->RegionImage->setPicture(flags[i]);
        auto choice = row->get<Toggle>();
        // The current region is marked silently and before the listener exists, so that opening
        // the list does not count as a choice.
        choice->setOnSilently(names[i] == current);
        choice->onChange.add([push = SocketO->PushRegion, name = names[i], flag = flags[i]](bool on) {
            // A row being switched off says nothing; the one switched on carries the news.
            if (on) push->Publish(name, flag);
        });
    }
}

void C_RegionList::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

}
