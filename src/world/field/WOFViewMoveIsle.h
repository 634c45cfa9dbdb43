// A player's base that jumps from one place of the field map to another: it disappears here and appears there. When it
// is the player's own, the camera follows it and touches are ignored meanwhile.
#pragma once
#include "core/Ptr.h"
#include "core/jobs/Held.h"
#include "engine/Routine.h"
#include "world/IWorldObjUI.h"
#include "world/effects/KeptEffect.h"

namespace game {
struct FieldTaskObj;

class WOFViewMoveIsle final : public IWorldObjUI {
public:
    void SetFieldTask(const Ptr<const FieldTaskObj>& march);
    ObjID OID() const override;

private:
    SceneObject& Stand(std::string_view asset, Vec3 place, std::string_view state);
    void ShowDamage(SceneObject& base);
    void PlayWarp(std::string_view name, Vec3 place) const;
    void DrawArrow() const;
    Routine Watch(double seconds);
    Routine PlaySound(double seconds, std::int64_t sound);

    Ptr<const FieldTaskObj> m_march;
    KeptEffect m_damaged, m_fired;
    std::optional<Held> m_held;
};

}  // namespace game
