/*
 * Turns the player's touches into pairs of points for one skill and shows marks while aiming.
 * Create picks the class for the skill's InvokeType. ShowAim switches on marks and effects,
 * OnClick or TakeTarget fills Target and Pairs, CanUse tests whether the skill may be fired, and
 * Command returns the pairs. TakeBackLast opens the choice again after a refusal. The destructors
 * end what ShowAim began, so the aiming looks last as long as the controller. Skill is a
 * reference: its row must outlive the controller.
 */
#include "world/battle/SkillController.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/events/Raise.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Touch.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/SkillLooks.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/effects/LineEffect.h"

namespace game {

static constexpr float kRayLength = 2000;

// Common to all controllers

SkillController::~SkillController() {
    // Gives dragging back to the camera; the event would otherwise keep a handler of a destroyed
    // object. Derived destructors run first, so SelectUnit clears its marks before the post
    // effects end.
    GameCameraController::OnDragProcEvent.remove({this, &SkillController::KeepView});
    for (const auto& end : m_postEffects) end();
}

void SkillController::ShowAim() {
    auto& onDrag = GameCameraController::OnDragProcEvent;
    // The test keeps a second ShowAim from adding the handler twice, as the destructor removes it
    // once.
    if (!onDrag.has({this, &SkillController::KeepView})) onDrag.add({this, &SkillController::KeepView});
    for (const ObjID& effect : Skill.PrepareEffects) {
        if (effect.Category() != EnumCategory::PostEffect) continue;
        // The result is empty when there is nothing to undo. Such results are dropped, because the
        // destructor calls each stored function without a test, and calling an empty std::function
        // throws.
        if (auto end = ApplySkillPostEffect(static_cast<EnumPostEffectType>(effect.KIND()), Skill)) {
            m_postEffects.push_back(std::move(end));
        }
    }
}

void SkillController::TakeTarget(const ObjID& target, std::span<const Pair> pairs) {
    Target = target;
    Pairs.insert(Pairs.end(), pairs.begin(), pairs.end());
}

bool SkillController::CanUse() const {
    const std::uint64_t player = BattleManager::Info().PlayerID.DatabaseID();
    // The fog flag is the one from the latest Tint with an existing mark, so a controller that
    // doesn't call Tint isn't held back by fog. SelectUnit and SelectPosition add their own
    // conditions to these.
    return !m_isInWarFog && !BattleSkillManager::IsCancelHeld && !Pairs.empty() &&
           BattleContainer::Instance().IsAliveSquad(BattleManager::GetPlayerTeamSide(), player, SquadID);
}

void SkillController::TellRepeat() const {
    Raise(BATTLE_SKILL_REPEAT_CHANGED{.UnitID = HeroID,
                                      .SkillKind = static_cast<std::int32_t>(Skill.KIND),
                                      .MaxCount = Skill.Repeat,
                                      .CurCount = static_cast<std::int32_t>(Pairs.size())});
}

std::optional<Vec3> SkillController::UnderPointer() {
    return Util::GetPickingPos(pointerPosition(), 1u << Defines::LAYER_Ground);
}

bool SkillController::IsOnScreen(Vec3 position) {
    constexpr float kRadius = 1;
    const Camera* const camera = Camera::main();
    // Tests four points one unit from the position, turned with the camera. All must lie in the
    // middle 80% of the screen: on a width of 1000 pixels, from 100 to 900. Without a main camera
    // nothing counts as on screen.
    return camera &&
           std::ranges::all_of(
               std::initializer_list<Vec3>{{-kRadius, 0, 0}, {kRadius, 0, 0}, {0, 0, kRadius}, {0, 0, -kRadius}},
               [&](Vec3 offset) {
                   const Vec3 pixel = camera->worldToScreen(position + rotate(camera->object().rotation(), offset));
                   const Vec2 part = Vec2(pixel) / screenSize();
                   return 0.1f <= part.x && part.x <= 0.9f && 0.1f <= part.y && part.y <= 0.9f;
               });
}

void SkillController::Tint(const Ref<EffectEntity>& mark, bool isInWarFog) {
    if (!mark) return;
    // Stored before the colours are looked up, since CanUse needs it even when the mark has no
    // EffectColorChanger.
    m_isInWarFog = isInWarFog;
    const auto colors = mark->object().getAll<EffectColorChanger>(true);
    if (colors.empty()) return;
    if (isInWarFog || BattleSkillManager::IsCancelHeld || BattleSkillManager::IsUnusable) {
        colors.front()->ApplyDestColor();
    } else {
        colors.front()->RestoreColor();
    }
}

namespace {

// The skill hits around the hero's own squad.
class Instance final : public SkillController {
public:
    Instance(const ObjID& heroID, const ObjID& squadID, const BattleSkillRow& skill)
        : SkillController(heroID, squadID, skill) {
        const auto units = WBattleObjContainer::GetBattleObjectsOfSquad(squadID);
        // Pairs stays empty then, and CanUse refuses the skill.
        if (units.empty()) return;
        Vec3 sum(0);
        for (const BattleObject* const unit : units) sum += unit->object().position();
        // The average position at the moment of creation; it doesn't follow the squad afterwards.
        // Units at x 2 and x 6 give x 4.
        const Vec3 center = sum / static_cast<float>(units.size());
        Pairs.push_back({center, center});
    }
};

// The library chooses the place.
class AppointPosition final : public SkillController {
public:
    using SkillController::SkillController;
};

// The player taps one unit.
class SelectUnit final : public SkillController {
public:
    using SkillController::SkillController;
    ~SelectUnit() override {
        for (const Ref<BattleObject>& unit : m_marked) {
            if (!unit) continue;
            unit->ClearSkillTargetableEffect();
            unit->CloseTargetHUD();
        }
    }

    void ShowAim() override {
        SkillController::ShowAim();
        if (Skill.TargetableUnitEffect.empty()) return;
        for (BattleObject* const unit : WBattleObjContainer::FindBattleObjects(BattleManager::Info().PlayerTeamID,
                                                                               Skill.Targetable, Skill.Target)) {
            if (unit->IsDying() || !unit->IsAttackable()) continue;
            for (const ObjID& mark : Skill.TargetableUnitEffect) {
                const auto kind = static_cast<std::int64_t>(mark.KIND());
                if (mark.Category() == EnumCategory::Effect) {
                    unit->SetSkillTargetableEffect(kind);
                } else if (mark.Category() == EnumCategory::HUD) {
                    // Value1 counts thousandths: 1500 becomes 1.5.
                    unit->OpenTargetHUD(kind, static_cast<float>(mark.Value1()) * 0.001f);
                }
            }
            m_marked.emplace_back(unit);
        }
    }

    Touch OnClick(const Ray& ray, unsigned layers) override {
        // One target is enough. Further taps go past the skill until TakeBackLast empties Target.
        if (!Target.IsEmpty()) return Touch::Passed;
        layers &= 1u << Defines::LAYER_Unit;
        const RayHit hit = layers ? castRay(ray, kRayLength, layers) : RayHit();
        if (!hit) return Touch::Taken;
        hit.object().send("OnClick", hit);
        // hit is tested again because a receiver of the message may have destroyed the object.
        const auto* const unit = hit ? BattleObject::Touched(hit.object()) : nullptr;
        // Only the category is tested here. Side, health and dying are left to CanUse, because a
        // unit's state can change between the tap and the use.
        if (!unit || std::ranges::find(Skill.Targetable, unit->UnitID.Category()) == Skill.Targetable.end()) {
            return Touch::Passed;
        }
        Target = unit->UnitID;
        Pairs.push_back({hit.point, hit.point});
        return Touch::Complete;
    }
    void TakeBackLast() override {
        Target = {};
        Pairs.clear();
    }

    bool CanUse() const override {
        if (!SkillController::CanUse() || Target.IsEmpty()) return false;
        const BattleObject* const unit = WBattleObjContainer::FindBattleObject(Target);
        if (!unit || unit->CurHealth < 1 || unit->IsDying()) return false;
        const bool isMine = unit->TeamID == BattleManager::Info().PlayerTeamID;
        // Any other value of Skill.Target allows units of both sides.
        return Skill.Target == EnumTarget::TARGET_ALLY    ? isMine
               : Skill.Target == EnumTarget::TARGET_ENEMY ? !isMine
                                                          : true;
    }
    std::vector<Pair> Command() override {
        for (const Ref<BattleObject>& unit : m_marked) {
            if (unit) unit->RefreshTargetHUDState(Target);
        }
        return Pairs;
    }

private:
    std::vector<Ref<BattleObject>> m_marked;
};

// The player taps one or more places.
class SelectPosition final : public SkillController {
public:
    using SkillController::SkillController;

    void ShowAim() override {
        SkillController::ShowAim();
        if (Skill.SelectSkillEffect.empty()) {
            QDebug::LogError("EnumInvokeType.INVOKE_SELECT_POSITION must have SelectSkillEffect");
        } else {
            TellRepeat();
        }
    }
    Touch OnClick(const Ray& ray, unsigned layers) override {
        // Once Repeat points are chosen, taps pass by. With Repeat 2, the first tap on the ground
        // returns Taken and the second Complete.
        if (IsComplete()) return Touch::Passed;
        layers &= 1u << Defines::LAYER_Ground;
        const RayHit hit = layers ? castRay(ray, kRayLength, layers) : RayHit();
        if (!hit) return Touch::Taken;
        Push(hit.point);
        TellRepeat();
        return IsComplete() ? Touch::Complete : Touch::Taken;
    }
    // Doesn't call the base method, which would fill Pairs but not m_marks. Push adds to both, and
    // one point is enough because start and dest are the same for a tapped place.
    void TakeTarget(const ObjID& target, std::span<const Pair> pairs) override {
        Target = target;
        for (const Pair& pair : pairs) Push(pair.start);
    }
    void TakeBackLast() override {
        // Needs at least one chosen point, as pop_back on an empty vector is undefined. Both lists
        // shrink together, so that each mark keeps the index of its pair.
        Pairs.pop_back();
        m_marks.pop_back();
        TellRepeat();
    }
    bool CanUse() const override { return SkillController::CanUse() && IsComplete(); }

private:
    void Push(Vec3 point) {
        Pairs.push_back({point, point});
        // The entry is made even when there is no effect to play, so that TakeBackLast can remove
        // one from each list.
        EffectBunch& mark = m_marks.emplace_back();
        if (Skill.SelectSkillEffect.empty()) {
            QDebug::LogError("SkillNDT.SelectSkillEffect is NULL, Kind : {0}", Skill.KIND);
        } else {
            const auto kind = static_cast<std::int64_t>(Skill.SelectSkillEffect.front().KIND());
            mark.Add(EffectManager::PlayEffect(kind, nullptr, {.position = point}));
        }
    }

    std::vector<EffectBunch> m_marks;  // one for each pair
};

}  // namespace

std::unique_ptr<SkillController> SkillController::Create(const ObjID& heroID, const ObjID& squadID,
                                                         const BattleSkillRow& skill) {
    // The drag types share one factory function, which gets the whole row. Types without a case
    // give null, so the caller must test the result.
    switch (skill.InvokeType) {
        case EnumInvokeType::INVOKE_INSTANCE:
            return std::make_unique<Instance>(heroID, squadID, skill);
        case EnumInvokeType::INVOKE_SELECT_UNIT:
            return std::make_unique<SelectUnit>(heroID, squadID, skill);
        case EnumInvokeType::INVOKE_SELECT_POSITION:
            return std::make_unique<SelectPosition>(heroID, squadID, skill);
        case EnumInvokeType::INVOKE_DRAG_POSITION:
        case EnumInvokeType::INVOKE_DRAG_DIRECTION:
        case EnumInvokeType::INVOKE_DRAG_VERTICAL:
            return CreateDragController(heroID, squadID, skill);
        case EnumInvokeType::INVOKE_INSTANCE_APPOINT_POSITION:
            return std::make_unique<AppointPosition>(heroID, squadID, skill);
        default:
            return nullptr;
    }
}

}  // namespace game
