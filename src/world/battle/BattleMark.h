// What somebody holds of a mark that he has put over a unit in battle. Once that is closed this does nothing any more,
// though the plate may mark another unit.
//     if (const BattleMark mark(unit, kind)) mark.Select();
#pragma once
#include "engine/Object.h"

namespace game {
class GUI_HUDBattleTarget;
class IWorldObjUI;

class BattleMark {
public:
    BattleMark(IWorldObjUI& unit, std::int64_t kind);
    explicit operator bool() const { return Plate(); }  // false also without such a row or template
    void Select() const;
    void Disappear() const;
    void Close() const;

private:
    GUI_HUDBattleTarget* Plate() const;
    engine::Ref<GUI_HUDBattleTarget> m_plate;
    int m_stamp = 0;
};

}  // namespace game
