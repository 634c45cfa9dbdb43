// A march on the field map: its troop, the line of its way, what the player can order while it is on the way, and what
// happens to it there.
#pragma once
#include "engine/Bound.h"
#include "engine/Routine.h"
#include "engine/Timer.h"
#include "model/field/FieldTaskObj.h"
#include "world/IWorldObjUI.h"
#include "world/effects/KeptEffect.h"
#include "world/troops/TroopBattleController.h"

namespace game {
struct FIELD_MISSILE_ATTACK;

class WOFViewBattleTroop final : public IWorldObjUI {
public:
    Bound<TroopBattleController> troop{""};

    void SetMarch(const Ptr<const FieldTaskObj>& march);  // at first, and whenever it has changed
    void Refresh();                                       // looks as its march and the game say
    void LookAt();                                        // the view moves there
    void Speak();                                         // one that only the player sees
    void PlayMissileHit(const FIELD_MISSILE_ATTACK& missile);
    double Leave();  // its march has ended: for how many seconds it stays

    ObjID OID() const override { return m_march->MyObjID; }
    const FieldTaskObj& March() const { return *m_march; }
    Vec3 MovingPlace() const override;
    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;
    void update() override;

private:
    void ShowLine(bool shown);
    int MenuType() const;
    Routine FollowFirstAttack();

    Ptr<const FieldTaskObj> m_march;
    bool m_showsLine = false;
    KeptEffect m_cityBattle;
    Subscription m_talkEnd;
};

}  // namespace game
