#include "engine/content/TextTemplates.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

// Of the whole game: screens, popups, widgets and what stands in for them.
TEST_F(UiTest, EveryTemplateOfContentIsSound) {
    TextTemplates content{problems};
    loadStyles();
    content.addFolder("content/ui");
    for (auto& name : content.names()) content.make(name);
    for (auto& line : problems.lines()) ADD_FAILURE() << line;
}
