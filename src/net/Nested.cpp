#include "net/Nested.h"

#include "core/Gzip.h"
#include "engine/Log.h"

namespace game {

std::vector<std::uint8_t> Unpacked(proto::Bytes bytes) {
    // No plain message begins like gzip data: its first number is even.
    if (bytes.size() < 2 || bytes[0] != 0x1F || bytes[1] != 0x8B) return {bytes.begin(), bytes.end()};
    Result<std::vector<std::uint8_t>> unpacked = Util::GZipHelper::Decompress(bytes);
    if (unpacked) return *std::move(unpacked);
    engine::log("a message inside a message: " + unpacked.Why());
    return {};
}

}  // namespace game
