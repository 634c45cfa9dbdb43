// Unpacking and verifying patch packs, against unzip and md5sum. Set TMPDIR=/dev/shm to leave out the disk: our
// unpacker waits until everything is written there, unzip doesn't.
#include <benchmark/benchmark.h>
#include <sched.h>

#include <cstdlib>
#include <filesystem>
#include <random>

#include "core/system/File.h"
#include "platform/patch/Unpacker.h"
#include "platform/patch/Util.h"
#include "tools/PatchWriter.h"

namespace game {

// Determined once, when the program starts, so TMPDIR has to be set before that.
static const std::string kFolder = std::filesystem::temp_directory_path() / "patch_bench";

// 600 files that resemble tables: numbers, and words that repeat.
static const std::string& Pack() {
    // Made at the first call and kept for the rest of the program, so our unpacker and unzip work
    // on the same file. With at least 200,000 bytes for each of the 600 files, it unpacks to about
    // 120 MB. The fixed seed gives the same content in each run.
    static const std::string file = [] {
        std::mt19937 random(1);
        Files files;
        for (int i = 0; i < 600; ++i) {
            std::string& content = files["qdt/" + std::to_string(i % 20) + "/" + std::to_string(i)];
            while (content.size() < 200'000) content += std::to_string(random() % 5000) + "\tITEM_NAME_";
        }
        const std::string path = kFolder + "/1_2.zip";
        WriteFile(path, WriteZip(files));
        return path;
    }();
    return file;
}

// While it lives, the benchmark runs on only `count` cores.
struct Cores {
    // Remembers the cores allowed so far, which the destructor restores. The limit is set for the
    // calling thread, and threads and processes started from it afterwards inherit it. So it has
    // to be in place before an unpacker or a tool starts.
    explicit Cores(int count) {
        sched_getaffinity(0, sizeof m_before, &m_before);
        cpu_set_t some;
        CPU_ZERO(&some);
        for (int core = 0; core < count; ++core) CPU_SET(core, &some);
        sched_setaffinity(0, sizeof some, &some);
    }
    ~Cores() { sched_setaffinity(0, sizeof m_before, &m_before); }
    cpu_set_t m_before;
};

static void UnpackPack(benchmark::State& state) {
    // Fetched before the cores are limited and outside the loop, so that making the pack isn't
    // measured.
    const std::string& pack = Pack();
    const Cores cores(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        // A new unpacker for each iteration, all into the same folder, so from the second on the
        // files are already there. Asking for the outcome inside the loop makes the whole job
        // count.
        QPatch::Unpacker unpacker(pack, kFolder + "/ours", 1 << 30);
        if (const auto unpacked = unpacker.Outcome(); !unpacked) state.SkipWithError(unpacked.Why().c_str());
    }
}
// Real time, because the CPU time of the main thread would miss what other threads do.
BENCHMARK(UnpackPack)->Arg(1)->Arg(8)->UseRealTime()->Unit(benchmark::kMillisecond);

// Runs a command on one core, for comparison with our code. The time includes starting a shell and
// the tool, which is little beside the work on this much data.
static void RunTool(benchmark::State& state, const std::string& command) {
    const Cores cores(1);
    for (auto _ : state) {
        if (std::system(command.c_str()) != 0) state.SkipWithError("the tool is missing");
    }
}
static void UnpackPackByUnzip(benchmark::State& state) {
    // With -o unzip overwrites without asking. Otherwise the second iteration would find the files
    // there and wait for an answer.
    RunTool(state, "unzip -q -o " + Pack() + " -d " + kFolder + "/theirs");
}
BENCHMARK(UnpackPackByUnzip)->UseRealTime()->Unit(benchmark::kMillisecond);

static const std::string& LargeFile() {
    static const std::string file = [] {
        const std::string path = kFolder + "/large";
        // 200 << 20 is 209,715,200 bytes. That they are all alike doesn't matter, since MD5 does
        // the same work for any content.
        WriteFile(path, std::string(200 << 20, 'x'));
        return path;
    }();
    return file;
}
static void VerifyPack(benchmark::State& state) {
    const std::string& file = LargeFile();
    for (auto _ : state) benchmark::DoNotOptimize(QPatch::Util::GetMD5(file));
}
BENCHMARK(VerifyPack)->UseRealTime()->Unit(benchmark::kMillisecond);

static void VerifyPackByMd5sum(benchmark::State& state) {
    RunTool(state, "md5sum " + LargeFile() + " >/dev/null");
}
// The work is done in another process, so this program's own CPU time would show almost nothing of
// it.
BENCHMARK(VerifyPackByMd5sum)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace game
