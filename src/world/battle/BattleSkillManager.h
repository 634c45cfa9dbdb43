// The skills of the player's heroes: which hero can fire, how the player aims, and which skills are fired
// automatically. The battle is paused while a skill is aimed.
//     if (BattleSkillManager::CanUseSkill(hero) && BattleSkillManager::PrepareSkill(heroID, squadID, skill)) …
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>
#include <utility>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "engine/Curve.h"
#include "engine/Math.h"

namespace game {

struct BattleSkillRow;
struct BattleUnitData;

// A tutorial's hint where a hero's skill should go.
struct BattleSkillGuide {
    bool Enable = false;
    std::int64_t HeroKind = 0;
    engine::Vec3 Position{1, 1, 1};
    float Scale = 1, Duration = 0;
    engine::Curve CurveData{std::vector<engine::Curve::Key>{{0, 0, 1, 1}, {1, 1, 1, 1}}};
};

class BattleSkillManager {
public:
    // Steps of the battle
    static void Init();    // the battle has been created
    static void Update();  // in each frame, before the library's step
    static void Reset();

    // Heroes that fire by themselves
    static bool IsPauseCombatAutoSkill();  // true: the player fires, as set for this kind of battle
    static bool IsSkillCommandable();      // true: the player also aims
    static inline bool IsForceAutoSkillBattle = false;
    static bool RequestUseAutoSkill(const ObjID& squadID);  // empty: any squad; false: no skill has a use now
    static bool IsAutoSkillControllerInProgress();

    // The player taps a hero's button: the hero fires, or the player begins to aim. If a skill is being aimed already,
    // it is dropped instead. Returns the key of the text that tells why nothing can be fired; empty when there is
    // nothing to tell.
    static std::string_view Press(const BattleUnitData& hero);

    // Aiming
    static bool HasSkillData();  // a skill is being aimed, or was fired and still shows its place
    static bool IsAiming();
    static bool CanCancel();  // the player is aiming, and may cancel
    static bool PrepareSkill(const ObjID& heroID, const ObjID& squadID, const BattleSkillRow& skill);
    static bool PlaySkillPrepareEffect();
    static void ClearSkillController(float deferredDestroySeconds = 0);
    static bool SkillProgressing();            // a skill was just fired, or soon will be
    static EnumInvokeType GetInvokeType();     // how the skill is aimed
    static std::optional<ObjID> GetSquadID();  // the squad whose hero aims
    static std::optional<std::pair<engine::Vec3, engine::Vec3>> GetGuideEffectPos();  // a suggested line to draw
    static bool CanUseSkill(const BattleUnitData& hero);
    static bool CanUseSkill_SummonSkillApplyPosition(const BattleSkillRow& skill);  // there is room for what it summons
    static bool HaveSkillRemainCoolTime(const ObjID& squadID, std::int32_t skillKind);
    static void TryShowSkillCutIn();   // once for each skill
    static inline int UsedSkills = 0;  // in this battle; kept until the next one begins

    // Limits that others set, until the battle ends
    static inline bool IsCancelHeld = false;                               // the finger has reached the cancel button
    static inline bool IsBlockInputCancel = false;                         // the cancel button has no effect now
    static inline std::function<bool(const ObjID& heroID)> CheckUnusable;  // asked in each frame of aiming
    static inline bool IsUnusable = false;                                 // what CheckUnusable has answered

    // Touches, before the camera gets them. True: the skill has used the touch.
    static bool OnClickProc(const engine::Ray& ray, unsigned layers);
    static bool OnPressProc(bool isPressed, const engine::Ray& ray, unsigned layers);
    static bool OnDragProc(bool isMultiTouch, engine::Vec2 delta);
    static bool OnDragEndProc(bool isMultiTouch);
};

}  // namespace game
