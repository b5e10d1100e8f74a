#include "codec/Protobuf.h"
#include "config/model/Chat.h"
#include "config/model/GameConfig.h"
#include "config/model/api/Account.h"
#include "tests/codec/Samples.h"
#include "yardstick.pb.h"
#include <sys/wait.h>
#include <unistd.h>

// Reads and writes the same messages with our codec and with Google's protocol-buffer library. Each
// measurement has a process of its own, in turn, so that neither profits from the other's memory.

namespace {

// Time that this thread alone spent, whatever else the machine does.
double now() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e6 + double(time.tv_nsec) / 1e3;
}

double median(std::vector<double> values) {
    std::ranges::nth_element(values, values.begin() + values.size() / 2);
    return values[values.size() / 2];
}

// Microseconds of one run of `work`. What it returns is freed outside of the time.
template <class F> double time(F&& work) {
    constexpr double Enough = 300, InAll = 300'000;  // short runs are measured several at a time
    std::vector<decltype(work())> results;
    std::vector<double> runs;
    size_t batch = 1;
    for (double end = now() + InAll; now() < end || runs.size() < 5;) {
        results.clear();
        results.reserve(batch);
        double start = now();
        for (size_t i = 0; i < batch; ++i) results.push_back(work());
        double spent = now() - start;
        if (spent < Enough)
            batch *= 2;
        else
            runs.push_back(spent / double(batch));
    }
    return median(runs);
}

template <class F> double timeInOwnProcess(F&& measure) {
    int ends[2];
    if (pipe(ends)) std::abort();
    if (!fork()) {
        double result = measure();
        _exit(write(ends[1], &result, sizeof result) != sizeof result);
    }
    close(ends[1]);
    double result = 0;
    if (read(ends[0], &result, sizeof result) != sizeof result) std::abort();
    wait(nullptr);
    close(ends[0]);
    return result;
}

template <class Ours, class Theirs> void compare(const char* what, Ours&& ours, Theirs&& theirs) {
    std::vector<double> our, their;
    for (int round = 0; round < 7; ++round) {
        our.push_back(timeInOwnProcess([&] { return time(ours); }));
        their.push_back(timeInOwnProcess([&] { return time(theirs); }));
    }
    std::printf("  %s %10.2f us, yardstick %10.2f us: %.2f times its speed\n", what, median(our),
                median(their), median(their) / median(our));
}

template <class T, class Theirs> void compareOn(const char* name, const core::Ref<T>& record) {
    std::string bytes = codec::encode(record);
    std::printf("%s, %zu bytes\n", name, bytes.size());
    compare(
        "read ", [&] { return codec::decode<T>(bytes); },
        [&] {
            auto message = std::make_unique<Theirs>();
            if (!message->ParseFromString(bytes)) std::abort();
            return message;
        });
    Theirs message;
    message.ParseFromString(bytes);
    codec::Output output;
    std::string text;
    compare(
        "write",
        [&] {
            codec::encode(core::typeOf<core::Ref<T>>, &record, output);
            return output.bytes().size();
        },
        [&] {
            message.SerializeToString(&text);
            return text.size();
        });
}

}

// Usage: codec_bench [shared_data.bytes]; without a file the configuration is made up.
int main(int count, char** words) {
    using namespace game;
    auto configuration = Samples(1, 12).make<GameConfig>(7);
    if (count > 1) {
        std::ifstream file(words[1], std::ios::binary);
        configuration = codec::decode<GameConfig>(std::string(std::istreambuf_iterator<char>(file), {}));
    }
    compareOn<GameConfig, yardstick::MGameConfig>("Configuration", configuration);
    compareOn<GetAccountResponseData, yardstick::MGetAccountResponseData>(
        "Account", Samples(1, 20).make<GetAccountResponseData>(4));
    compareOn<ChatData, yardstick::MChatData>("Chat message", Samples(3).make<ChatData>(3));
}
