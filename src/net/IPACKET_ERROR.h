// The server's error for a request that it refused.
#pragma once
#include <cstdint>
#include <string>

namespace game {
namespace proto {
enum class Error : std::int32_t;
}

struct IPACKET_ERROR {
    std::int64_t id = 0;    // id of the answer that the error replaces
    std::int32_t code = 0;  // the server's error number
    std::string desc;
};
inline bool Is(const IPACKET_ERROR* error, proto::Error code) {  // false without an error
    return error && static_cast<proto::Error>(error->code) == code;
}

}  // namespace game
