// Reads numbers and texts one after the other, low byte first, and never past their end. After the first thing that
// isn't there everything reads as 0 or empty, so asking once is enough:
//     ByteReader reader(*content);
//     const auto width = reader.Read<std::int32_t>();
//     for (int left = reader.ReadCount(sizeof(float)); left > 0; --left) heights.push_back(reader.Read<float>());
//     if (!reader) return Error("a damaged map");
#pragma once
#include <cstdint>
#include <cstring>
#include <string_view>
#include <type_traits>

namespace game {

class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : m_left(bytes) {}  // which stay with their owner

    explicit operator bool() const { return !m_failed; }
    std::size_t Left() const { return m_left.size(); }

    std::string_view ReadBytes(std::size_t count) {
        if (m_failed || count > m_left.size()) {
            Fail();
            return {};
        }
        const std::string_view read = m_left.substr(0, count);
        m_left.remove_prefix(count);
        return read;
    }
    template <class T>
    requires std::is_arithmetic_v<T> T Read() {
        T number{};
        const std::string_view bytes = ReadBytes(sizeof number);
        if (!bytes.empty()) std::memcpy(&number, bytes.data(), sizeof number);
        return number;
    }
    // How many things follow, none of them shorter than `size`. More than the rest can hold is a failure.
    std::int32_t ReadCount(std::size_t size) {
        const auto count = Read<std::int32_t>();
        if (count >= 0 && static_cast<std::size_t>(count) <= m_left.size() / size) return count;
        Fail();
        return 0;
    }
    // UTF-8 behind its length, of which each byte holds seven bits and tells by the eighth whether another one follows.
    std::string_view ReadText() {
        std::uint64_t length = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            const auto byte = Read<std::uint8_t>();
            length |= std::uint64_t{byte & 0x7Fu} << shift;
            if (byte < 0x80) return ReadBytes(length);
        }
        Fail();
        return {};
    }

private:
    void Fail() { m_left = {}, m_failed = true; }

    std::string_view m_left;
    bool m_failed = false;
};

}  // namespace game
