/*
 * Opens a nested message in a fixed order: unpack, compare the length, verify, and only then set
 * the pointers. A failure on the way is logged and leaves both pointers null.
 */
#include "net/messages/Nested.h"

#include "core/QDebug.h"
#include "core/system/Gzip.h"
#include "net/messages/Protocol.h"

namespace game {

static constexpr std::uint32_t kMaxSize = 64 << 20;  // more than ten times the size of any real message

static Result<std::vector<std::uint8_t>> Unpacked(proto::Bytes bytes) {
    // No plain message begins like gzip data: its first number is even.
    const bool packed = bytes.size() > 1 && bytes[0] == 0x1F && bytes[1] == 0x8B;
    if (packed) return Util::GZipHelper::Decompress(bytes, kMaxSize);
    return std::vector(bytes.begin(), bytes.end());
}

NestedBytes::NestedBytes(proto::Bytes from, std::optional<std::int64_t> originalSize, std::uint16_t record,
                         const std::type_info& type) {
    // No bytes or a given length of 0 or less means no message, so nothing is logged.
    if (from.empty() || (originalSize && *originalSize <= 0)) return;
    Result<std::vector<std::uint8_t>> plain = Unpacked(from);
    const std::int64_t size = plain ? std::ssize(*plain) : 0;
    if (!plain) {
        QDebug::LogError("{0}: {1}", engine::plainName(type), plain.Why());
    } else if (size != originalSize.value_or(size)) {
        // Reached only with a given length, since without one the size is compared with itself.
        QDebug::LogError("{0} Size Error! DecompressSize {1}, OriginalSize {2}", engine::plainName(type), size,
                         *originalSize);
    } else if (!VerifyRecord(record, *plain)) {
        QDebug::LogError("{0}: damaged", engine::plainName(type));
    } else {
        // The message points into the shared vector, so copies of this object stay valid together.
        bytes = std::make_shared<const std::vector<std::uint8_t>>(*std::move(plain));
        message = Root(*bytes);
    }
}

}  // namespace game
