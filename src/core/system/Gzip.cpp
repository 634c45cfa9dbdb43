/*
 * Packs and unpacks gzip data with zlib, all in memory. Compress needs a single pass, because its
 * output buffer is large enough from the start. Decompress starts with a guess from ExpectedSize
 * and loops, enlarging the output when it is full and going on to the next member when one ends.
 * StartsMember decides both whether the input is gzip at all and whether another member follows.
 */
#include "core/system/Gzip.h"

#include <zlib.h>

#include <algorithm>
#include <ranges>
#include <stdexcept>

namespace game::Util {

// Adding 16 to the window bits makes zlib use the gzip header and trailer instead of its own.
static constexpr int kGzipFormat = MAX_WBITS + 16;

std::vector<std::uint8_t> GZipHelper::Compress(std::span<const std::uint8_t> buffer) {
    if (buffer.size() > kMaxSize) throw std::length_error("nobody would unpack that much");
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipFormat, MAX_MEM_LEVEL - 1, Z_DEFAULT_STRATEGY))
        throw std::bad_alloc();
    // deflateBound gives the upper limit for this input, so one call with Z_FINISH completes the
    // data.
    std::vector<std::uint8_t> packed(deflateBound(&stream, buffer.size()));
    stream.next_in = const_cast<Bytef*>(buffer.data());
    stream.avail_in = static_cast<uInt>(buffer.size());
    stream.next_out = packed.data();
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

static bool StartsMember(std::span<const std::uint8_t> buffer) {
    return buffer.size() >= 2 && buffer[0] == 0x1F && buffer[1] == 0x8B;
}

// Gzip data ends with its unpacked size, so one allocation is nearly always enough. The size may be wrong, though.
static std::size_t ExpectedSize(std::span<const std::uint8_t> buffer) {
    // Deflate can't expand a byte to more than about this many, which limits what a wrong size can
    // allocate.
    constexpr std::size_t kMostPerByte = 1032;
    std::size_t size = 0;
    // The size is stored low byte first, hence the reversal: 00 01 00 00 gives 256.
    for (const std::uint8_t byte : buffer.last(std::min<std::size_t>(4, buffer.size())) | std::views::reverse)
        size = size << 8 | byte;
    // At least 1, because doubling zero would never enlarge the buffer.
    return std::clamp<std::size_t>(size, 1, buffer.size() * kMostPerByte);
}

Result<std::vector<std::uint8_t>> GZipHelper::Decompress(std::span<const std::uint8_t> buffer, std::uint32_t maxSize) {
    std::vector<std::uint8_t> plain;
    if (buffer.empty()) return plain;
    if (!StartsMember(buffer)) return Error("this is no gzip data");
    if (buffer.size() > kMaxSize) return Error("gzip data of ", buffer.size(), " bytes");

    struct Stream : z_stream {
        Stream() : z_stream{} {
            if (inflateInit2(this, kGzipFormat)) throw std::bad_alloc();
        }
        // Frees zlib's state on every way out, including the error returns.
        ~Stream() { inflateEnd(this); }
    } stream;

    plain.resize(std::min<std::size_t>(ExpectedSize(buffer), maxSize));
    std::size_t written = 0;
    for (;;) {
        // Set anew in each round: resizing may have moved the output, and `buffer` has shrunk to
        // the unread input.
        stream.next_in = const_cast<Bytef*>(buffer.data());
        stream.avail_in = static_cast<uInt>(buffer.size());
        stream.next_out = plain.data() + written;
        stream.avail_out = static_cast<uInt>(plain.size() - written);
        const int state = inflate(&stream, Z_NO_FLUSH);
        buffer = buffer.last(stream.avail_in);
        written = plain.size() - stream.avail_out;

        if (state == Z_STREAM_END) {
            if (!StartsMember(buffer)) break;  // whatever follows the last member is padding
            // The next member's output is appended to what is already written.
            inflateReset(&stream);
        } else if (state != Z_OK && state != Z_BUF_ERROR) {
            // Z_BUF_ERROR only means that no progress was possible; the branches below find out
            // why.
            return Error("broken gzip data: ", stream.msg ? stream.msg : "no reason given");
        } else if (written < plain.size()) {
            // There was still room for output, so it was the input that ran out.
            return Error("gzip data without its end");
        } else if (written == maxSize) {
            return Error("gzip data of more than ", maxSize, " bytes");
        } else {
            // The trailer counts only the last member, so several members can need more: 1000
            // bytes grow to 2000, then 4000, up to maxSize.
            plain.resize(std::min<std::size_t>(maxSize, written * 2));
        }
    }
    plain.resize(written);
    return plain;
}

}  // namespace game::Util
