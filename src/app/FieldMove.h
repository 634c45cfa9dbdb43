// The ways between the player's base and the field map.
//     Util::BackHome([&] { Close(); });
#pragma once
#include <functional>

namespace game::Util {

// `before` runs only when he really goes.
void ToField(const std::function<void()>& before = {});
void BackHome(const std::function<void()>& before = {});
bool CheckFieldMoveAndShowAlarm();  // whether he may see the field map yet; he is told when not

}  // namespace game::Util
