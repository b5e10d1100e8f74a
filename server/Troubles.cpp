/*
 * Keeps one pending trouble per operation name in a map that set, take and clear share under one
 * lock, so several threads may use them. A request consumes its trouble through take, which counts
 * down the uses left and hands back a copy; setting an operation again replaces its entry, count
 * included.
 */
#include "server/Troubles.h"

namespace server {

void Troubles::set(const std::string& operation, Trouble trouble) {
    std::lock_guard hold(lock_);
    troubles_[operation] = trouble;
}

void Troubles::clear() {
    std::lock_guard hold(lock_);
    troubles_.clear();
}

// With times = 2, two calls return the trouble, their copies showing 1 and 0, and the third gets a
// default Trouble, whose kind is None. A negative count is never lowered. A used-up entry stays in
// the map and still hides "*" for its operation.
Trouble Troubles::take(const std::string& operation) {
    std::lock_guard hold(lock_);
    auto trouble = troubles_.find(operation);
    if (trouble == troubles_.end()) trouble = troubles_.find("*");
    if (trouble == troubles_.end() || !trouble->second.times) return {};
    if (trouble->second.times > 0) --trouble->second.times;
    return trouble->second;
}

Trouble::Kind Troubles::kindNamed(const std::string& name) {
    // Built on the first call and only read afterwards, so it needs no lock.
    static const std::map<std::string, Trouble::Kind> kinds = {{"empty", Trouble::Empty},
                                                               {"status", Trouble::Status},
                                                               {"code", Trouble::Code},
                                                               {"no-data", Trouble::NoData},
                                                               {"plain", Trouble::Plain},
                                                               {"not-json", Trouble::NotJson},
                                                               {"wrong-shape", Trouble::WrongShape},
                                                               {"no-date", Trouble::NoDate},
                                                               {"bad-date", Trouble::BadDate},
                                                               {"cut-before", Trouble::CutBefore},
                                                               {"cut-after", Trouble::CutAfter},
                                                               {"slow", Trouble::Slow},
                                                               {"token", Trouble::Token},
                                                               {"luck", Trouble::Luck}};
    auto kind = kinds.find(name);
    return kind == kinds.end() ? Trouble::None : kind->second;
}

}
