#include "core/Time.h"
#include <chrono>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace core;

// Offers, quests and gifts change with the day. So that no test depends on today, each program of tests
// begins at noon on Tuesday, the 5th of May 2026; a test that needs another day sets a clock of its own.
static DateTime testClock() {
    using namespace std::chrono;
    static const auto start = steady_clock::now();
    auto passed = duration_cast<nanoseconds>(steady_clock::now() - start).count();
    return DateTime::of(2026, 5, 5, 12, 0, 0, DateTime::Utc) + TimeSpan{passed / 100};
}

// Before all static objects, some of which keep the time.
[[gnu::constructor(101)]] static void setTestClock() { DateTime::setClock(testClock); }

// A folder of its own for whatever tests write: what an earlier run has left would be found again.
int main(int count, char** words) {
    std::string folder = std::filesystem::temp_directory_path() / "tests-XXXXXX";
    if (!mkdtemp(folder.data()) || chmod(folder.c_str(), 0755)) return 1;  // tests may act as somebody else
    setenv("TMPDIR", folder.c_str(), 1);
    testing::InitGoogleMock(&count, words);
    const int result = RUN_ALL_TESTS();
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return result;
}
