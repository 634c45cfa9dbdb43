// Marks the ground on the field map where the player is about to move a base to, or to build for the guild. White cells
// can be used, red ones can't. The player drags the ground about, and gives the order in its menu.
//     WOFViewCellCluster::Create({.type = WOFViewCellCluster::BUILD, .building = id, .level = 1}, place);
#pragma once
#include "core/EnumsFwd.h"
#include "core/FieldCell.h"
#include "engine/Bound.h"
#include "engine/Renderer.h"
#include "engine/Timer.h"
#include "world/IWorldObjUI.h"
#include "world/effects/BezierOutlineRenderer.h"

namespace game {
using namespace engine;

class WOFViewCellCluster final : public IWorldObjUI {
public:
    enum eCreateType { MOVE, BUILD, REBUILD, MOVE_SERVER };  // MOVE_SERVER: to another server's map
    struct Plan {
        eCreateType type = MOVE;
        ObjID building = {};  // the guild's building; empty when the base moves
        int level = 1;
    };
    // A new plan replaces the one before, and a place beyond the map removes it. Does nothing outside of the field.
    static void Create(const Plan& plan, FieldCell place);
    static void Remove();
    static WOFViewCellCluster* Current() { return s_current; }  // or null
    const Plan& CurrentPlan() const { return m_plan; }

    struct Cell {
        FieldCell at;
        bool isOccupied = false;
        bool isForeign = false;    // another guild's land
        bool costsShield = false;  // the same, but a base may go there if it gives up its shield
        bool isOutside = false;    // outside of the guild's own land, where the building has to be
        bool isLocked = false;
        bool isMine = false;  // the base stands there now
        bool isRed = false;
    };
    const std::vector<Cell>& Cells() const { return m_cells; }
    CellRect Ground() const;
    bool IsCellOverlap() const;  // true: nothing can be put there

    static void describe(Class<WOFViewCellCluster>& c);
    void awake() override;
    void fixedUpdate() override;
    ObjID OID() const override;
    void OnPress(bool pressed);
    void OnOrder(eWorldObjectOrder order) override;

private:
    void Init(const Plan& plan, FieldCell place);
    void MoveTo(FieldCell place);
    void Check();
    bool IsAreaBlocked() const;
    void ShowCells();
    void ShowBuilding();
    void FollowFinger();
    void OpenOrderMenu();
    void MoveCamera() const;
    void MoveBase();
    bool CanBuild();
    void OpenOutpostPopup() const;
    void OnRebuilt();

    Plan m_plan;
    int m_size = 2;
    FieldCell m_place;
    std::vector<Cell> m_cells;
    bool m_isPressed = false;
    std::vector<Ref<Renderer>> m_shown;  // one for each cell
    Ref<SceneObject> m_building;
    Ref<BezierOutlineRenderer> m_outline;  // of the land that the building would claim
    static inline Ref<WOFViewCellCluster> s_current;
};

}  // namespace game
