#include "engine/content/TextTemplates.h"
#include "tests/engine/ui/UiTest.h"
#include <regex>

using namespace engine;

// All screens, popups and widgets, and what stands in for them. Pictures, sounds and movements need the
// packed content, as do units and things: tests/app/ContentTest.cpp looks at all of that.
TEST_F(UiTest, EveryScreenOfContentIsSound) {
    TextTemplates content{problems};
    loadStyles();
    content.addFolder("content/ui");
    for (auto& entry : std::filesystem::recursive_directory_iterator("content/ui"))
        if (entry.is_directory()) content.addFolder(entry.path());
    for (auto& name : content.names()) content.make(name);
    EXPECT_GT(content.names().size(), 200);
    static const std::regex packed("names no (Sprite|StateMachine|SoundClip|MotionClip|ClipSet)$");
    for (auto& line : problems.lines())
        if (!std::regex_search(line, packed)) ADD_FAILURE() << line;
}
