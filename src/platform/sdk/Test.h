// For testers: makes the platform believe that the phone is in another country, or that the player is somebody else.
#pragma once
#include <string_view>

#include "engine/Plugin.h"

namespace game::Corvane::Test {

inline void SetMcc(std::string_view mcc) {  // code of the mobile network's country, "450"
    engine::callPlugin("TestPlugin", "SetMcc", mcc);
}
inline void SetUserKey(std::string_view userKey) {
    engine::callPlugin("TestPlugin", "SetUserKey", userKey);
}
inline void SetCharacterID(std::string_view characterID) {
    engine::callPlugin("TestPlugin", "SetCharacterID", characterID);
}

}  // namespace game::Corvane::Test
