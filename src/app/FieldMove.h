// The ways between the player's base and the field map.
//     Util::BackHome([&] { Close(); });
#pragma once
#include <functional>

#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game::Util {

// `before` runs only when he really goes.
void ToField(const std::function<void()>& before = {});
void BackHome(const std::function<void()>& before = {});

// To a place there, or to what stands on it:
//     Util::ShowOnField({.cell = city->Cell(), .target = city->MyObjID, .click = true});
struct FieldPlace {
    FieldCell cell;
    ObjID target = {};
    bool click = false;                  // it opens its menu
    std::function<void()> onField = {};  // once he has come from another stage
};
void ShowOnField(const FieldPlace& place);

bool CheckFieldMoveAndShowAlarm();  // whether he may see the field map yet; he is told when not

}  // namespace game::Util
