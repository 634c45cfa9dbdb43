// A march on the field map: its troop, the line of its way, the orders that the player can give it, and the missiles
// that hit it.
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
    void Refresh();                                       // updates the view from its march and the game
    void LookAt();                                        // moves the camera to the march
    void Speak();                                         // talk of a march that only the player sees
    void PlayMissileHit(const FIELD_MISSILE_ATTACK& missile);
    double Leave();  // the march has ended; returns for how many seconds the view stays

    ObjID OID() const override { return m_march->MyObjID; }
    const FieldTaskObj& March() const { return *m_march; }
    Vec3 MovingPlace() const override;
    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;
    void update() override;

private:
    void ShowLine(bool shown);
    int MenuType() const;
    std::vector<eWorldObjectOrder> Menu() const;
    void RefreshMenu();
    Routine FollowFirstAttack();

    Ptr<const FieldTaskObj> m_march;
    bool m_showsLine = false;
    KeptEffect m_cityBattle;
    Subscription m_talkEnd;
};

}  // namespace game
