// For testers: the platform takes the phone for one in another country, or the player for another one.
#pragma once
#include <string_view>

#include "engine/Plugin.h"

namespace game::Corvane::Test {

inline void SetMcc(std::string_view mcc) {  // of the mobile network, "450"
    engine::callPlugin("TestPlugin", "SetMcc", mcc);
}
inline void SetUserKey(std::string_view userKey) {
    engine::callPlugin("TestPlugin", "SetUserKey", userKey);
}
inline void SetCharacterID(std::string_view characterID) {
    engine::callPlugin("TestPlugin", "SetCharacterID", characterID);
}

}  // namespace game::Corvane::Test
