// The skills of the player's heroes: who can fire his now, how the player aims it, and who fires by himself.
#pragma once
#include <cstdint>
#include <optional>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace game {

struct BattleSkillRow;
struct BattleUnitData;

class BattleSkillManager {
public:
    // Steps of the battle
    static void Init();    // it has been created
    static void Update();  // in each frame, before the library's step
    static void Reset();

    // Heroes that fire by themselves
    static bool IsPauseCombatAutoSkill();  // the player does it, as he has set for this kind of battle
    static inline bool IsForceAutoSkillBattle = false;
    static bool RequestUseAutoSkill(const ObjID& squadID);  // empty: any; false: there is no use for it now

    // Aiming
    static bool HasSkillData();  // one is being aimed
    static bool PrepareSkill(const ObjID& heroID, const ObjID& squadID, const BattleSkillRow& skill);
    static bool PlaySkillPrepareEffect();
    static void ClearSkillController(float deferredDestroySeconds = 0);
    static bool SkillProgressing();
    static std::optional<ObjID> GetSquadID();  // whose hero aims
    static bool CanUseSkill(const BattleUnitData& hero);
    static bool HaveSkillRemainCoolTime(const ObjID& squadID, std::int32_t skillKind);

    // Touches, before the camera gets them; true: taken
    static bool OnClickProc(const engine::Ray& ray, unsigned layers);
    static bool OnPressProc(bool isPressed, const engine::Ray& ray, unsigned layers);
    static bool OnDragProc(bool isMultiTouch, engine::Vec2 delta);
    static bool OnDragEndProc(bool isMultiTouch);
};

}  // namespace game
