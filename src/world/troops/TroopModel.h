// The troop skin that a window shows: some units stand there, and fire at a dummy again and again.
//     model.get<TroopModelController>()->InitTroopController(skinKind);
#pragma once
#include <cstdint>
#include <string_view>

#include "engine/Bound.h"
#include "world/UnitAnimator.h"

namespace game {

// On a unit's model in a window: hands taps to the object that shows the model.
class DisplayUnitAgent final : public Component {
public:
    static void describe(Class<DisplayUnitAgent>& c) { c.message<&DisplayUnitAgent::OnClick>("OnClick"); }
    Bound<UnitAnimator> DisplayUnitAnimator{""};
    void OnClick();
};

// The unit that a display shows.
struct DisplayUnitProperty {
    enum class Type { Hero, Scout, Squad, Squad_Vehicle, Squad_Aircraft, Squad_Soldier };
    std::int64_t ContentID = 0, DatabaseID = 0;
    int LV = 0;
    Type DisplayType = Type::Hero;
    bool IsEmpty() const { return DisplayType != Type::Scout && (ContentID < 1 || DatabaseID < 1 || LV < 1); }
    bool operator==(const DisplayUnitProperty&) const = default;
};

class TroopModelAgent final : public Component {
public:
    enum class UnitType { None, Veh, Sol, Air, TroopSkin };  // the best that the player's factory can make, or a skin
    Link<SceneObject> dummyTarget{"dummyTarget"};
    Setting<UnitType> unitType{"unitType"};
    Setting<int> unitIndex{"unitIndex"};  // selects where the unit stands

    void Fight(std::int64_t skinKind);
    void onDisable() override { stopRoutines(); }  // its shots, too

private:
    bool ChangeUnit(std::int64_t skinKind);
    void MakeUnit();
    void Place(SceneObject& model);
    void Play(std::string_view animation);
    void Shoot();
    Routine FireByTurns();
    Routine FireSalvos();  // of the battleship

    std::int64_t m_unitID = 0;
    Ref<SceneObject> m_model;
    RoutineHandle m_fight;
};

class TroopModelController final : public Component {
public:
    Link<SceneObject> skinGO{"skinGO"}, unitsGO{"unitsGO"};  // the skin's model, and ordinary units
    void InitTroopController(std::int64_t skinKind);
};

}  // namespace game
