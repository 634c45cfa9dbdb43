// The skills of the player's heroes: who can fire his now, how the player aims it, and who fires by himself. While one
// is aimed, the battle stands still.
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

// Where a tutorial shows that a hero's skill should go.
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
    static void Init();    // it has been created
    static void Update();  // in each frame, before the library's step
    static void Reset();

    // Heroes that fire by themselves
    static bool IsPauseCombatAutoSkill();  // the player does it, as he has set for this kind of battle
    static bool IsSkillCommandable();      // and aims himself
    static inline bool IsForceAutoSkillBattle = false;
    static bool RequestUseAutoSkill(const ObjID& squadID);  // empty: any; false: there is no use for it now
    static bool IsAutoSkillControllerInProgress();

    // The player taps a hero's button: the hero fires, or the player begins to aim; what he aims already he drops.
    // Gives the key of the text that tells why not; empty when there is nothing to tell.
    static std::string_view Press(const BattleUnitData& hero);

    // Aiming
    static bool HasSkillData();  // one is being aimed, or was fired and still shows where
    static bool IsAiming();
    static bool CanCancel();  // by the player, who aims himself
    static bool PrepareSkill(const ObjID& heroID, const ObjID& squadID, const BattleSkillRow& skill);
    static bool PlaySkillPrepareEffect();
    static void ClearSkillController(float deferredDestroySeconds = 0);
    static bool SkillProgressing();                                                   // one was just fired
    static EnumInvokeType GetInvokeType();                                            // how it is aimed
    static std::optional<ObjID> GetSquadID();                                         // whose hero aims
    static std::optional<std::pair<engine::Vec3, engine::Vec3>> GetGuideEffectPos();  // a line that he might draw
    static bool CanUseSkill(const BattleUnitData& hero);
    static bool CanUseSkill_SummonSkillApplyPosition(const BattleSkillRow& skill);  // there is room for who would come
    static bool HaveSkillRemainCoolTime(const ObjID& squadID, std::int32_t skillKind);
    static void TryShowSkillCutIn();   // once for each skill
    static inline int UsedSkills = 0;  // in this battle, and after it

    // What others hold it to, until the battle ends
    static inline bool IsCancelHeld = false;                               // the finger is on the button that cancels
    static inline bool IsBlockInputCancel = false;                         // which doesn't count now
    static inline std::function<bool(const ObjID& heroID)> CheckUnusable;  // asked in each frame
    static inline bool IsUnusable = false;                                 // its answer

    // Touches, before the camera gets them; true: taken
    static bool OnClickProc(const engine::Ray& ray, unsigned layers);
    static bool OnPressProc(bool isPressed, const engine::Ray& ray, unsigned layers);
    static bool OnDragProc(bool isMultiTouch, engine::Vec2 delta);
    static bool OnDragEndProc(bool isMultiTouch);
};

}  // namespace game
