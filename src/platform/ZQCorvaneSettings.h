// What the publisher's services were told of this client.
#pragma once
#include <string>

namespace game {

class ZQCorvaneSettings {
public:
    static inline std::string MCC = "450";  // the mobile country code
};

}  // namespace game
