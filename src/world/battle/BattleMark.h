// A handle for a mark over a unit in battle. Once the mark is closed, the handle does nothing, even if the same plate
// marks another unit by then.
//     if (const BattleMark mark{unit, kind}) mark.Select();
#pragma once
#include "engine/Object.h"

namespace game {
class GUI_HUDBattleTarget;
class IWorldObjUI;

class BattleMark {
public:
    BattleMark(IWorldObjUI& unit, std::int64_t kind);
    explicit operator bool() const { return Plate(); }  // false: closed, or `kind` has no row or template
    void Select() const;
    void Disappear() const;
    void Close() const;

private:
    GUI_HUDBattleTarget* Plate() const;
    engine::Ref<GUI_HUDBattleTarget> m_plate;
    int m_stamp = 0;
};

}  // namespace game
