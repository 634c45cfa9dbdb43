// A monster on the field map: its damage, what it says, and the taxes that a guild gets from it.
#pragma once
#include "engine/Routine.h"
#include "model/field/FODMonster.h"
#include "world/effects/KeptEffect.h"
#include "world/field/WOViewField.h"
#include "world/troops/MonsterUnits.h"

namespace game {

class WOFViewMonster final : public WOViewField {
public:
    void Refresh() override;
    void OnGameEvent(std::string_view eventID, const EventParam& param) override;
    double Leave() override;
    Vec3 MovingPlace() const override;
    void OnClick() override;

protected:
    int MenuType() const override;
    std::span<const eWorldObjectOrder> Orders() const override;
    void PlayClickSound() const override;
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;

private:
    const FODMonster& Monster() const { return static_cast<const FODMonster&>(Record()); }
    void ShowUnits();
    void ShowFirstBattle();
    Routine Talk(std::string text);
    Routine ShowTaxes(std::vector<std::int64_t> effects);

    Ref<MonsterUnits> m_units;
    bool m_isUnit = false;  // the model itself is the unit, and walks about
    ObjID m_fights;         // the march that attacks the monster
    Ref<EffectEntity> m_firstBattle;
    KeptEffect m_summon;
    RoutineHandle m_talk, m_taxes;
};

}  // namespace game
