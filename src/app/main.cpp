#include "app/Options.h"
#include "core/Fault.h"
#include <cstdio>

int main(int count, char** arguments) {
    try {
        auto options = app::Options::read({arguments + 1, size_t(count - 1)});
        if (options.help) {
            std::fputs(app::Options::usage().c_str(), stdout);
            return 0;
        }
    } catch (const core::Fault& fault) {
        std::fprintf(stderr, "%s\n%s", fault.what(), app::Options::usage().c_str());
        return 2;
    }
    return 0;
}
