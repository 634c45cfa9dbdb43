// The ways between the player's base and the field map, and to places on both. app/FieldMove.cpp knows them.
//     Util::BackHome([&] { Close(); });
#pragma once
#include <functional>

#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game {

struct TerritoryFocus {        // how something at home comes into view
    bool showHUD = true;       // its menu
    bool setTargetPos = true;  // the view glides there; else it is there at once
    bool showGuide = false;    // the mission guide may take over
};

namespace Util {

// `before` runs only when he really goes.
void ToField(const std::function<void()>& before = {});
void BackHome(const std::function<void()>& before = {});

// Behind a change of the screen. `then` runs once he sees where he has come, at once if he is there; never when another
// change is on.
//     Util::ShowAtHome(BuildingContainer::IDOf(eBuildingKind::LAB), {}, [] { Open<GUI_X>(); });
void GotoFieldMap(std::function<void()> then = {});
void GotoHome(std::function<void()> then = {});
// A building, a district or an empty place in the middle of the view, wherever he is.
void ShowAtHome(const ObjID& target, const TerritoryFocus& focus = {}, std::function<void()> then = {});
// The same without a short way for who is at home: he sees only the change of the screen then.
void TravelHome(const ObjID& target, const TerritoryFocus& focus = {}, std::function<void()> then = {});

// To a place there, or to what stands on it:
//     Util::ShowOnField({.cell = city->Cell(), .target = city->MyObjID, .click = true});
struct FieldPlace {
    FieldCell cell;
    ObjID target = {};
    bool click = false;                  // it opens its menu
    bool inTurn = false;                 // once nothing else goes on there
    std::function<void()> onField = {};  // once he has come from another stage
};
void ShowOnField(const FieldPlace& place);
void GotoSquad(const ObjID& squad);      // where it is stationed
void GotoFieldTask(const ObjID& march);  // where it is now

bool CheckFieldMoveAndShowAlarm();  // whether he may see the field map yet; he is told when not
bool ShowFieldBlock();              // whether a refund or an invasion that is over keeps him away; he is told so

}  // namespace Util
}  // namespace game
