/*
 * Turns the player's touches into the start and end points of a dragged skill. DragPosition keeps
 * one pair whose two points are equal, while DragLine moves one line in hand and files it with the
 * kept ones when the finger lifts outside the fog. Both also take pairs that come with a target,
 * and both tint their effect by its overlap with the war fog. CreateDragController picks between
 * them by the skill's invoke type.
 */
#include <cmath>

#include "core/QDebug.h"
#include "core/math/Geometry.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "engine/Camera.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/SkillController.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/Picking.h"
#include "world/effects/LineEffect.h"

namespace game {

static constexpr Vec3 kAboveGround{0, 0.05f, 0};
static constexpr Vec3 kTapped{0, 0, 0.1f};  // a line's length before the finger moves

// Empty when the ray through this screen point meets no ground, so callers need a fallback.
static std::optional<Vec3> OnGround(Vec2 screenPoint) {
    return Util::GetPickingPos(screenPoint, 1u << Defines::LAYER_Ground);
}

namespace {

// A circle follows the player's finger.
class DragPosition final : public SkillController {
public:
    using SkillController::SkillController;
    ~DragPosition() override {
        if (m_mark) m_mark->Stop();
    }

    void ShowAim() override {
        SkillController::ShowAim();
        if (Skill.SelectSkillEffect.empty()) return;
        // There may be no touch yet, so the circle starts at the middle of the screen.
        const auto middle = OnGround(floor(screenSize() / 2.0f));
        const auto* const look =
            CLIENT_EFFECT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(Skill.SelectSkillEffect.front().KIND()));
        if (!middle || !look) return;
        m_mark = EffectManager::PlayEffect(*look, nullptr, {.position = *middle});
        if (!m_mark) return;
        // The effect's scale serves as the radius of the fog test, so it must be set before
        // PlaceAt tints the circle.
        m_radius = look->Scale;
        PlaceAt(*middle);
    }
    void Update() override { PlaceAt(Place()); }
    Touch OnClick(const Ray& /*ray*/, unsigned /*layers*/) override {
        Update();
        return Touch::Complete;
    }
    Touch OnDrag() override {
        Update();
        return Touch::Taken;
    }
    Touch OnDragEnd() override {
        Update();
        return Touch::Complete;
    }
    // The circle goes to the average of the pairs' midpoints: lines from 0 to 2 and from 4 to 6
    // have midpoints 1 and 5, so it lands on 3. Without pairs it stays where it is.
    void TakeTarget(const ObjID& target, std::span<const Pair> pairs) override {
        Target = target;
        if (pairs.empty()) return;
        Vec3 sum(0);
        for (const Pair& pair : pairs) sum += (pair.start + pair.dest) * 0.5f;
        PlaceAt(sum / static_cast<float>(pairs.size()));
    }

private:
    Vec3 Place() const {  // a place that the library chose stays
        const Vec3 last = Pairs.empty() ? Vec3(0) : Pairs.front().start;
        // The pointer counts while the skill can be commanded or no place exists yet. If it misses
        // the ground, the last place is kept.
        return BattleSkillManager::IsSkillCommandable() || Pairs.empty() ? UnderPointer().value_or(last) : last;
    }
    void PlaceAt(Vec3 place) {
        Pairs = {{place, place}};
        if (m_mark) m_mark->object().setPosition(place);
        Tint(m_mark, BattleManager::IsOverlappingWithWarFog(place, m_radius));
    }

    Ref<EffectEntity> m_mark;
    float m_radius = 0;
};

// The player draws one or more lines. For a skill that lies across its line, the library gets the line turned.
class DragLine final : public SkillController {
public:
    using SkillController::SkillController;
    ~DragLine() override { HideGuide(); }

    void ShowAim() override {
        SkillController::ShowAim();
        if (Skill.GetSkillGuide().IsEmpty()) return;
        // ShowGuide needs this length to stretch the guide, so it comes first.
        m_maxLength = MaxLength();
        ShowGuide();
        TellRepeat();
    }
    void Update() override { Retint(); }

    Touch OnPress(bool isPressed) override {
        if (!isPressed) return Touch::Taken;
        // Once all lines are drawn, the touch is left to others.
        if (IsComplete()) return Touch::Passed;
        if (const auto point = UnderPointer()) {
            const Vec3 start = *point + kAboveGround;
            // A line still in hand was released in the fog. If it can't go on, it is removed to
            // make room for a new one; otherwise Draw refuses, and the next drag moves the old
            // line's end.
            if (m_line && !CanGoOn()) std::exchange(m_line, {})->Stop();
            Draw({start, start + kTapped});
        }
        return Touch::Taken;
    }
    Touch OnDrag() override {
        HideGuide();
        if (!m_line) return Touch::Passed;
        if (const auto point = UnderPointer()) {
            m_drawn.dest = Within(*point);
            m_line->object().getOrAdd<LineEffectEntity>().SetLinePoint(m_drawn.start, m_drawn.dest);
        }
        Retint();
        return Touch::Taken;
    }
    Touch OnDragEnd() override {
        // The line stays in hand and out of Pairs, so Command doesn't include it.
        if (!m_line || IsInWarFog()) return Touch::Taken;  // the player can still move its end
        Keep();
        TellRepeat();
        return IsComplete() ? Touch::Complete : Touch::Taken;
    }
    // Needs at least one kept line. Pairs and m_lines shrink together, so that equal indexes still
    // mean the same line.
    void TakeBackLast() override {  // the player can move its end
        m_drawn = Pairs.back();
        m_line = m_lines.back();
        Pairs.pop_back();
        m_lines.pop_back();
        TellRepeat();
    }

    void TakeTarget(const ObjID& target, std::span<const Pair> pairs) override {
        Target = target;
        HideGuide();
        for (const Pair& pair : pairs) {
            // Pairs arrive in the library's direction and are turned into the drawn one; Command
            // turns them back. The first line that can't be shown ends the loop.
            if (!Draw(Turned(pair, 1))) return;
            Keep();
        }
    }
    std::vector<Pair> Command() override {
        std::vector<Pair> pairs;
        for (const Pair& pair : Pairs) pairs.push_back(Turned(pair, -1));
        return pairs;
    }

    std::optional<Pair> GuideLine() const override {
        const auto* const line = m_guide ? m_guide->object().get<LineEffectEntity>() : nullptr;
        return line ? std::optional(Pair{line->GetStartPosition(), line->GetEndPosition()}) : std::nullopt;
    }

private:
    // Turns the line by a quarter, as seen from above: 1 is clockwise, -1 counterclockwise.
    Pair Turned(const Pair& pair, float quarter) const {
        // The start stays fixed and only the way turns. A way of (0, 0, 2) becomes (2, 0, 0) with
        // 1, and -1 turns that back into (0, 0, 2), so the two calls cancel out.
        if (Skill.InvokeType != EnumInvokeType::INVOKE_DRAG_VERTICAL) return pair;
        const Vec3 way = pair.dest - pair.start;
        return {pair.start, pair.start + Vec3(way.z * quarter, way.y, -way.x * quarter)};
    }

    // The line

    float MaxLength() const {
        constexpr float kUsual = 5;
        const auto kind = static_cast<std::int64_t>(Skill.ContentID.KIND());
        if (Skill.ContentID.Category() == EnumCategory::MagicObject) {
            const auto* const row = COMMON_MAGIC_OBJECT_INFO::Instance().GetTABLE(kind);
            return row ? row->GetScale().x * row->GetCollisionBox().x : kUsual;
        }
        if (!IsProjectile()) return kUsual;
        const auto* const row = COMMON_PROJECTILE_INFO::Instance().GetTABLE(kind);
        // A rate of 0 would divide by zero below.
        if (!row || !row->EmittedInFlight || row->EmittedInFlight->Rate <= 0) return kUsual;
        // This is the distance flown in half a spawn interval, times the number of spawns: speed
        // 10, rate 5 and 4 spawns give 10 * 0.1 * 4 = 4.
        return row->RunSpeed * (1 / row->EmittedInFlight->Rate * 0.5f) *
               static_cast<float>(row->EmittedInFlight->MaxSpawn);
    }
    bool IsProjectile() const { return Skill.ContentID.Category() == EnumCategory::Projectile; }
    Vec3 Within(Vec3 point) const {
        const Vec3 way = point - m_drawn.start;
        // Only a projectile's line is cut, and it keeps its direction: with a limit of 4, a point
        // 8 away is pulled back to the middle of the way.
        return IsProjectile() && length(way) > m_maxLength ? m_drawn.start + normalize(way) * m_maxLength : point;
    }

    bool Draw(const Pair& pair) {
        const std::int64_t kind = Skill.GetSkillGuide().Value2();
        // Only one line can be in hand. OnPress relies on this refusal to keep a line that can go
        // on.
        if (m_line || kind <= 0) return false;
        if (const auto* const row = CLIENT_EFFECT_INFO::Instance().GetTABLE(kind)) {  // in the size of its template
            m_line = EffectManager::PlayEffect(row->AssetName, nullptr, {.lifeTime = row->LifeTime},
                                               {.position = pair.start});
        }
        if (!m_line) {
            QDebug::LogError("Can't create a effect({0}). ", kind);
            return false;
        }
        // The destructor hides only the guide, so the lines are left to this bunch.
        m_effects.Add(m_line);
        m_drawn = pair;
        m_line->object().getOrAdd<LineEffectEntity>().SetLinePoint(pair.start, pair.dest);
        Retint();
        return true;
    }
    // Emptying m_line is what lets the next Draw succeed.
    void Keep() {
        Pairs.push_back(m_drawn);
        m_lines.push_back(std::exchange(m_line, {}));
    }
    bool IsInWarFog() const { return BattleManager::IsOverlappingWithWarFog(m_drawn.start, m_drawn.dest); }
    // Whether the next touch moves the end of a line that was released in the fog. Else it begins another line: this
    // one is only a tap, or begins in the fog itself.
    bool CanGoOn() const {
        // The exact comparison works because OnPress computed the tap's end from the same start
        // and the same constant.
        const Vec3 tapped = m_drawn.start + kTapped;
        return m_drawn.dest != tapped && !BattleManager::IsOverlappingWithWarFog(m_drawn.start, tapped);
    }
    void Retint() { Tint(m_line, m_line && IsInWarFog()); }

    // The guide: a line that the player might draw, through the units that it would hit

    struct Across {
        Vec2 center;  // on the screen
        Quat rotation{1, 0, 0, 0};
    };
    static std::optional<Across> Along(Vec2 center, Vec2 next) {
        const auto from = OnGround(center), to = OnGround(next);
        if (!from || !to) return {};
        // The height is dropped, so the guide turns only about the vertical axis. Two equal points
        // give no direction to look in, hence the unturned rotation.
        const Vec3 way(to->x - from->x, 0, to->z - from->z);
        return Across{center, way == Vec3(0) ? Quat(1, 0, 0, 0) : lookRotation(way)};
    }
    static Across AcrossScreen() {
        const Vec2 center = screenSize() / 2.0f;
        return Along(center, center + Vec2(1, 0)).value_or(Across{center});
    }
    // Fits a straight line through the units as they appear on the screen, which takes at least
    // two visible ones. The second point lies one pixel to the right on that line: with slope 2,
    // intercept 10 and a center at x = 5 it is (6, 22).
    static std::optional<Across> Through(const std::vector<BattleObject*>& units) {
        std::vector<Vec2> seen;
        for (const BattleObject* const unit : units) {
            const Vec3 place = unit->object().position();
            if (IsOnScreen(place)) seen.emplace_back(Camera::main()->worldToScreen(place));
        }
        const auto line = Util::LinearRegression(seen);
        if (seen.size() < 2 || !line) return {};
        Vec2 center(0);
        for (const Vec2& place : seen) center += place / static_cast<float>(seen.size());
        return Along(center, {center.x + 1, line->slope * (center.x + 1) + line->intercept});
    }

    void ShowGuide() {
        static constexpr EnumCategory kUnits[] = {EnumCategory::Soldier, EnumCategory::Vehicle, EnumCategory::Aircraft,
                                                  EnumCategory::Boss, EnumCategory::Artillery};
        static constexpr EnumTarget kTargets[] = {EnumTarget::TARGET_ENEMY, EnumTarget::TARGET_ALLY,
                                                  EnumTarget::TARGET_All};
        const std::uint64_t way = Skill.GetSkillGuide().KIND();
        if (way < 1 || way > 4) return;
        std::optional<Across> through;
        // Ways 1 to 3 index kTargets from 0; way 4 ignores the units and goes straight across the
        // screen.
        if (way < 4) {
            through = Through(
                WBattleObjContainer::FindBattleObjects(BattleManager::Info().PlayerTeamID, kUnits, kTargets[way - 1]));
        }
        // A guide that doesn't fit on the screen is replaced by one through the middle of the screen.
        if (!PlaceGuide(through.value_or(AcrossScreen()))) PlaceGuide(AcrossScreen());
    }
    // False means only that a stretched guide would leave the screen, so another place is worth
    // trying. Missing ground or a missing effect returns true, which ends the attempts.
    bool PlaceGuide(const Across& across) {
        const auto ground = OnGround(across.center);
        if (!ground) return true;
        const Vec3 center = *ground + kAboveGround;
        m_guide = EffectManager::PlayEffect(Skill.GetSkillGuide().Value1(), nullptr, {.position = center});
        if (!m_guide) return true;
        auto* const line = m_guide->object().get<LineEffectEntity>();
        // A guide of fixed length can only be turned, so its ends aren't checked.
        if (!line || line->FixedLength) {
            m_guide->object().setRotation(across.rotation);
            return true;
        }
        // Half the length lies on each side of the center: a maximum of 6 reaches 3 each way.
        const Vec3 half = rotate(across.rotation, {0, 0, 1}) * m_maxLength * 0.5f;
        const bool fits = IsOnScreen(center - half) && IsOnScreen(center + half);
        if (fits) {
            line->SetLinePoint(center - half, center + half);
        } else {
            HideGuide();
        }
        return fits;
    }
    void HideGuide() {
        if (const auto guide = std::exchange(m_guide, {})) guide->Stop();
    }

    float m_maxLength = 5;  // of a projectile's line, and of the guide
    Pair m_drawn;
    Ref<EffectEntity> m_line, m_guide;       // the line being drawn, and a suggested one
    std::vector<Ref<EffectEntity>> m_lines;  // one for each pair
    EffectBunch m_effects;
};

}  // namespace

std::unique_ptr<SkillController> CreateDragController(const ObjID& heroID, const ObjID& squadID,
                                                      const BattleSkillRow& skill) {
    if (skill.InvokeType == EnumInvokeType::INVOKE_DRAG_POSITION) {
        return std::make_unique<DragPosition>(heroID, squadID, skill);
    }
    // Every invoke type other than the position drag ends up here, including the vertical one that
    // Turned handles.
    return std::make_unique<DragLine>(heroID, squadID, skill);
}

}  // namespace game
