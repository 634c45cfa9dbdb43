// A monster on the field map that only this player sees. A touch leads to the battle that it stands for.
#pragma once
#include "core/Ptr.h"
#include "world/IWorldObjUI.h"

namespace game {
struct PrivatePawn;

class WOFViewIsleExploreMonster final : public IWorldObjUI {
public:
    void Show(const Ptr<const PrivatePawn>& pawn);  // at first, and whenever it has changed
    void MakeWay();                                 // gives up its place if something else stands there now
    double Leave();                                 // returns for how many seconds the view stays

    ObjID OID() const override;
    void OnClick() override;

private:
    Ptr<const PrivatePawn> m_pawn;
    bool m_hasMadeWay = false;
};

}  // namespace game
