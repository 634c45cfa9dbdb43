// Unpacking gzip data from the server, against bare zlib with a buffer of the right size.
#include "core/system/Gzip.h"

#include <benchmark/benchmark.h>
#include <zlib.h>

namespace game {

// Partly regular bytes, like those of the records of a base.
static std::vector<std::uint8_t> Records() {
    std::vector<std::uint8_t> records(2'000'000);
    std::uint32_t state = 1;
    for (std::size_t i = 0; i < records.size(); ++i) {
        state = state * 1'664'525 + 1'013'904'223;
        records[i] = i % 8 < 5 ? static_cast<std::uint8_t>(i / 4096) : static_cast<std::uint8_t>(state >> 28);
    }
    return records;
}

static void Gunzip(benchmark::State& state) {
    const auto packed = Util::GZipHelper::Compress(Records());
    for (auto _ : state) benchmark::DoNotOptimize(Util::GZipHelper::Decompress(packed));
}
BENCHMARK(Gunzip);

static void GunzipByInflate(benchmark::State& state) {
    const auto packed = Util::GZipHelper::Compress(Records());
    for (auto _ : state) {
        std::vector<std::uint8_t> plain(2'000'000);
        z_stream stream{};
        inflateInit2(&stream, MAX_WBITS + 16);
        stream.next_in = const_cast<Bytef*>(packed.data());
        stream.avail_in = static_cast<uInt>(packed.size());
        stream.next_out = plain.data();
        stream.avail_out = static_cast<uInt>(plain.size());
        inflate(&stream, Z_FINISH);
        inflateEnd(&stream);
        benchmark::DoNotOptimize(plain);
    }
}
BENCHMARK(GunzipByInflate);

}  // namespace game
