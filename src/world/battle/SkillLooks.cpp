/*
 * Changes the look of the picture for a skill: the light, an infrared view, outlines and the
 * scope. ApplySkillPostEffect switches one effect on and returns the function that ends it, with
 * what it needs captured inside; the caller must keep that function and call it. The darkness
 * works separately: its light and its running fade are static variables, so a new fade replaces
 * the old one and starts from the light reached so far.
 */
#include "world/battle/SkillLooks.h"

#include <vector>

#include "core/Windows.h"
#include "core/content/Defines.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/PostEffects.h"
#include "engine/Renderer.h"
#include "ui/battles/GUI_BattleBottom.h"
#include "world/battle/BattleManager.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"
#include "world/sound/SoundManager.h"

namespace game {

// Darkness

static const Vec3 kUsualLight{1, 1, 1};
static Vec3 s_light = kUsualLight;
static RoutineHandle s_fade;

static void SetLight(Vec3 light) {
    s_light = light;
    globalShaderValues["_G_ENV_Darkness"] = Vec4(light, 0);
}

static Routine FadeTo(Vec3 light) {
    constexpr double kDuration = 0.5;
    for (double elapsed = 0; elapsed <= kDuration; co_await nextFrame()) {
        elapsed += frame().delta > 0 ? frame().delta : 0.05;  // the game's time stands still during aiming
        // Each step starts from the light just set, so a growing share of the remaining way is
        // covered. With steps of 0.05 the shares are 0.1, then 0.2: 90% of the way is left after
        // one step and 72% after two.
        SetLight(lerp(s_light, light, static_cast<float>(elapsed / kDuration)));
    }
}

void BattleDarkness::Fade(Vec3 light) {
    // Without this, two routines would write s_light in turns.
    s_fade.stop();
    s_fade = BattleManager::Instance().run(FadeTo(light));
}
void BattleDarkness::End() {
    // A fade that still ran would change the light again after the reset.
    s_fade.stop();
    SetLight(kUsualLight);
}

// Effects on the whole picture

static void SetInfrared(bool on, bool chromaticAberration) {
    // Looked up at each switch, so that switching off works on the C1 camera of that moment, or
    // does nothing if there is none.
    Camera* const camera = GameCameraController::GetCamera(CameraLayerType::C1);
    auto* const effects = camera ? camera->object().get<PostEffects>() : nullptr;
    if (!effects) return;
    auto& screen = effects->profile.colorGrading.videoScreen;
    screen.on = screen.infrared = on;
    effects->profile.chromaticAberration = chromaticAberration;
    SoundManager::Play_SFX(Defines::SFX_BATTLE_SKILL_SCREEN_SWITCHING);
    SoundManager::ChangeSnapshot(on ? Defines::SNAPSHOT_INFRARED : Defines::SNAPSHOT_DEFAULT);
}
static std::function<void()> Infrared() {
    Camera* const camera = GameCameraController::GetCamera(CameraLayerType::C1);
    const auto* const effects = camera ? camera->object().get<PostEffects>() : nullptr;
    if (!effects) return {};
    // Read before SetInfrared overwrites it, so that the end can restore it.
    const bool before = effects->profile.chromaticAberration;
    SetInfrared(true, true);
    return [before] { SetInfrared(false, before); };
}

static void SetOutline(bool on) {
    auto* const view = dynamic_cast<CamComponent_Battle*>(GameCameraController::CurCamComponet());
    if (view) view->SetOutlineState(EnumOutlineState::BattleSkill, on);
}
static std::function<void()> Outlines(const BattleSkillRow& skill) {
    SetOutline(true);
    // Remembers exactly the units outlined now. A new search at the end could miss units that no
    // longer match and leave their outlines on.
    std::vector<Ref<BattleObject>> outlined;
    for (BattleObject* const unit :
         WBattleObjContainer::FindBattleObjects(BattleManager::Info().PlayerTeamID, skill.Targetable, skill.Target)) {
        if (!unit->IsAttackable()) continue;
        unit->SetOutline(true);
        outlined.emplace_back(unit);
    }
    return [outlined] {
        SetOutline(false);
        for (const Ref<BattleObject>& unit : outlined) {
            if (unit) unit->SetOutline(false);
        }
    };
}

static std::function<void()> Scope() {
    const Ref<GUI_BattleBottom> bar = Windows::Find<GUI_BattleBottom>();
    if (bar) bar->ShowScope(true);
    return [bar] {
        // The bar may have been closed during aiming, hence the second test.
        if (bar) bar->ShowScope(false);
    };
}

std::function<void()> ApplySkillPostEffect(EnumPostEffectType effect, const BattleSkillRow& skill) {
    switch (effect) {
        case EnumPostEffectType::PE_INFRARED:
            return Infrared();
        case EnumPostEffectType::PE_OUTLINE:
            return Outlines(skill);
        case EnumPostEffectType::PE_SCOPE:
            return Scope();
        default:
            // A type without a case switches nothing on, and ShowAim doesn't store the empty
            // function.
            return {};
    }
}

}  // namespace game
