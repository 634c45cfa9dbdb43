// Shows what the server refused, as loudly as the error deserves.
#pragma once

namespace game {

struct IPACKET_ERROR;

class NetErrorHelper {
public:
    static bool ShowErrorMsg(const IPACKET_ERROR* error);  // true when there was one
};

}  // namespace game
