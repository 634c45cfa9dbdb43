/*
 * Turns the state of the game into shadow distance, fog, light and other global shader values.
 * kLooks holds a row for each state that has a look; SetShadowOption records the state in
 * GraphicRoot and TellLook writes the row out. GraphicRoot::update derives the state from the
 * stage in each frame outside cutscenes, so a look changes without a call from the stage, and it
 * also keeps the shaders' clock and the ground position. InitShaderAsync creates GraphicRoot;
 * before that, CurrentState and ElapsedTime answer START and 0.
 */
#include "world/graphics/GraphicSetting.h"

#include <algorithm>
#include <cmath>

#include "core/GameFlow.h"
#include "core/TMonoSingleton.h"
#include "core/system/ZQLogger.h"
#include "data/local/LocalData.h"
#include "engine/Animator.h"
#include "engine/Camera.h"
#include "engine/Cutscene.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/GraphicsChip.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "events/ClientEvents.h"
#include "story/cutscenes/CutSceneManager.h"
#include "world/camera/CamComponent.h"
#include "world/camera/CameraMathHelper.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/graphics/GraphicRoot.h"
#include "world/graphics/ShaderColor.h"
#include "world/graphics/SortingOrders.h"
#include "world/modes/SniperViewManager.h"
#include "world/territory/TerritoryCutSceneManager.h"

namespace game {
using namespace engine;
using State = GraphicSetting::sceneState;

static constexpr Color kGray{0.5f, 0.5f, 0.5f, 1}, kBlue{0, 0, 1, 1}, kRed{1, 0, 0, 1}, kClear{0, 0, 0, 0};

// Overwrites the values named here and leaves the others, so whatever a look doesn't mention
// carries over from the one before.
static void Tell(ShaderValues values) {
    for (auto& [name, value] : values) globalShaderValues.insert_or_assign(name, std::move(value));
}

struct Fog {
    Color color;
    float min, max, bright, limit;
    float character = 1;  // how much of the fog units get
};
struct Look {
    State state;
    float shadowDistance;
    bool isBase = false;  // the home base or a part of it
    // Without a fog of its own, a look leaves fog, light and ambient color as they are. In a
    // battle, BattleEnvironment writes the fog.
    std::optional<Fog> fog = {};
    Color light = {}, ambient = kGray;
};
static const Look kLooks[] = {
    {State::TERRITORY, 500, true, Fog{kClear, 0, 0, 0, 0}},
    {State::TERRITORY_CUTSCENE, 500, true, Fog{kClear, 0, 0, 0, 0}},
    {State::SNIPER, 500, true, Fog{kBlue, 15, 35, 0.5f, 45}},
    {State::FIELD, 500, false, Fog{kBlue, 15, 35, 0.5f, 45}},
    {State::BATTLE, 220},
    {State::BATTLE_RESULT, 30},
    {State::CUTSCENE, 10},
};
// Null for a state without a row, such as START. The callers that use the result unchecked ask for
// TERRITORY or FIELD, so these two rows must stay.
static const Look* LookOf(State state) {
    const auto* const found = std::ranges::find(kLooks, state, &Look::state);
    return found == std::end(kLooks) ? nullptr : found;
}

static void TellFog(const Fog& fog) {
    Tell({{"_G_EnvCustomFogColor", ToVec4(fog.color)},
          {"_G_EnvCustomFogSetting", Vec4(fog.min, fog.max, fog.bright, fog.limit)},
          {"_G_EnvCustomFogHeightSetting", Vec4(-9999, 9999, 9999, fog.character)},
          {"_G_EnvCustomFogFactorCharacter", fog.character}});
}
static void TellSky() {
    Tell({{"_G_SkyBoxHeight", 0.0f},
          {"_G_SkyFog_Height", 0.0f},
          {"_G_SkyFog_Strangth", 2.0f},
          {"_G_SkyFog_Limit", 1.0f}});
}
static void TellLook(const Look& look) {
    const auto now = static_cast<float>(frame().time);
    const bool isField = look.state == State::FIELD, isBattle = look.state == State::BATTLE;
    if (look.fog) {
        TellFog(*look.fog);
        Tell({{"_G_DayNightLightColor", ToVec4(look.light)},
              {"_G_DayNightLightIntensity", 1.0f},
              {"_G_CustomAmbientColor", ToVec4(look.ambient)}});
    }
    // A battle has no fog in its row, but still has to switch off the values of the home base.
    // BATTLE_RESULT and CUTSCENE leave them as they find them.
    if (look.fog || isBattle) Tell({{"_G_InTerritory", look.isBase ? 1.0f : 0.0f}, {"_USE_CROSSFADE", isField}});
    if (look.isBase) screen().skybox.clear();  // a battle's map sets its own
    if (look.state == State::TERRITORY) {
        TellSky();
        Tell({{"_G_FieldDarkValue", Vec4(-5, 0, 0, 0)}});
    }
    if (isField) Tell({{"_G_DayNightCurrentTime", 0.0f}, {"_G_CrossfadeTime", Vec4(now, now, now, -5)}});
    if (isBattle) Tell({{"_G_ENV_Darkness", Vec4(1, 1, 1, 0)}});
    // Low quality turns blending off except in the sniper's view. On the field GraphicRoot::update
    // decides again by the size of the crowd.
    const bool blends = GraphicSetting::customQualitySetting != GraphicSetting::Custom_QualitySetting::LOW;
    Tell({{"_INSTANCING_BLEND", blends || look.state == State::SNIPER}});
}

Routine GraphicSetting::InitShaderAsync() {
    co_await nextFrame();
    co_await nextFrame();
    GraphicRoot::CreateInstance();
    const auto now = static_cast<float>(frame().time);
    Tell({
        {"_G_ElapsedTime", 0.0f},
        {"_G_CustomSpecularDirection", Vec4(1, 1, 1, 0)},
        {"_G_ENV_Darkness", Vec4(1, 1, 1, 0)},
        {"_G_BattleDirectionLightIntensity", 1.0f},
        {"_G_HQ_DirectionLightIntensity", 1.0f},
        {"_G_BG_DirectionLightIntensity", 1.0f},
        {"_G_DayNightCurrentTime", -1.0f},
        {"_G_DayNightCurrentInfo", Vec4(-10, -1, 0, 0)},
        {"_G_HoloMode", 1.0f},
        {"_G_EnvCustomAmbient_Color", ToVec4(kGray)},
        {"_G_EnvCustomAmbient_BG_Multiplier", 1.0f},
        {"_G_EnvCustomAmbient_Char_Multiplier", 1.0f},
        {"_G_CrossfadeTime", Vec4(now, now, now, -5)},
        {"_G_CrossfadeMode", Vec4(0)},
        {"_G_FieldAreaMap_TilingOffset", Vec4(0, 0, 1, 0)},
        {"_G_FieldAreaMapColor", Vec4(1)},
        {"_G_SkyView_TextureTiling", Vec4(64, 64, 0, 0)},
        {"_G_FieldDarkValue", Vec4(-5, 0, 0, 0)},
        {"_G_SkyTintColor", ToVec4(kGray)},
        {"_G_TeamColor_Blue", ToVec4(kBlue)},
        {"_G_TeamColor_Red", ToVec4(kRed)},
        {"_G_FieldShadowColor", ToVec4(kGray)},
        {"_G_TerritoryShadowColor", ToVec4(kGray)},
    });
    // Gives the shaders a look to start with but records no state. GraphicRoot still holds START,
    // so its first update on the field or in the home base applies that stage's look.
    TellLook(*LookOf(State::TERRITORY));
    // The flag is stored with the local data, so a device reports this once and not at each start.
    if (LocalData::SentSupportRGBAHalf || graphicsChip.hasHalfFloatTextures) co_return;
    ZQLogger::Warn("SupportRGBAHalf FALSE", {{"Device", device().name}, {"graphicsDeviceName", device().gpu}});
    LocalData::SentSupportRGBAHalf = true;
}

void GraphicSetting::SetShadowOption(State state, bool force) {
    GraphicRoot& root = GraphicRoot::Instance();
    const Look* const look = LookOf(state);
    // GraphicRoot::update calls this in each frame, so an unchanged state has to end here; force
    // is for writing the same look again.
    if (!look || (state == root.state && !force)) return;
    root.state = state;
    ObjectRendererSortingOrder::Forget();
    screen().shadowDistance = look->shadowDistance;
    // The list belongs to the state that is being left. A cutscene collects its animated objects
    // once, so that CutsceneShadowDistance needs no search in each frame.
    root.actors.clear();
    for (const SceneObject* const top : state == State::CUTSCENE ? rootObjects() : std::vector<SceneObject*>()) {
        for (const Animator* const actor : top->getAll<Animator>()) root.actors.emplace_back(actor->object());
    }
    TellLook(*look);
}
State GraphicSetting::CurrentState() {
    return GraphicRoot::ValidInstance() ? GraphicRoot::Instance().state : State::START;
}

// On stages other than the field and the home base the current state stays, which is how BATTLE
// and BATTLE_RESULT last once they are set. In the home base, a gift scene goes before the
// sniper's view.
static State StateOfStage(State now) {
    if (GameFlow::IsAt(StageType::StageField)) return State::FIELD;
    if (!GameFlow::IsAt(StageType::StageTerritory)) return now;
    const bool isScene = TerritoryCutSceneManager::IsPlaying(TerritoryScene::GuildGiftTruck) ||
                         TerritoryCutSceneManager::IsPlaying(TerritoryScene::GuildGiftAirdrop);
    if (isScene) return State::TERRITORY_CUTSCENE;
    return SniperViewManager::IS_SNIPER_VIEW ? State::SNIPER : State::TERRITORY;
}
void GraphicSetting::RefreshStageSetting() {
    // Forced, because the look may have been overwritten while the state stayed the same, as
    // ShowFieldLook does.
    SetShadowOption(StateOfStage(CurrentState()), true);
}
// The state stays as it is. Otherwise the next frame would see the change and bring back the stage's own look.
void GraphicSetting::ShowFieldLook() {
    TellLook(*LookOf(State::FIELD));
    FieldSettingPostEnter();
}
void GraphicSetting::FieldSettingPostEnter() {
    // Replaces the -5 that the look of the home base sets. The second number is 1 while the field
    // doesn't show its models.
    Tell({{"_G_FieldDarkValue", Vec4(-10, SeamlessManager::ShowsModels() ? 0 : 1, 0, 0)}});
}

// Grows with the distance between the cutscene's camera and the nearest actor.
static float CutsceneShadowDistance(const GraphicRoot& root) {
    constexpr float kFarthest = 1000, kPower = 1.35f, kFactor = 3;
    const Cutscene* const cutscene = CutSceneManager::CurCutScene();
    const Camera* const camera = cutscene ? cutscene->camera() : nullptr;
    float nearest = kFarthest;
    for (const auto& actor : root.actors) {
        // Actors may have gone since they were collected, so each one is checked. Without a camera
        // or an actor, nearest stays at 1000.
        if (camera && actor) nearest = std::min(nearest, length(actor->position() - camera->object().position()));
    }
    // An actor 10 away gives 10^1.35 * 3, about 67.
    return std::pow(nearest, kPower) * kFactor;
}

// Checks the state in each frame, because cutscenes in the home base and the sniper's scope come and go without a
// change of the stage.
void GraphicRoot::update() {
    // While the state is CUTSCENE the stage isn't asked, so this method never ends that state: it
    // takes another call of SetShadowOption.
    if (state == State::CUTSCENE || CutSceneManager::PLAY_MOVIE_CUTSCENE()) {
        screen().shadowDistance = CutsceneShadowDistance(*this);
    } else {
        GraphicSetting::SetShadowOption(StateOfStage(state));
    }
    // nextCount starts at 0, so the first frame on the field already counts. After that the
    // objects are counted about every 3 seconds, not in each frame.
    if (state == State::FIELD && frame().time > nextCount) {  // the models of a crowd change poses without blending
        constexpr int kCrowd = 280, kPause = 3;
        nextCount = frame().time + kPause;
        const auto* const field = findFirst<WFieldObjContainer>();
        const bool isLow = GraphicSetting::customQualitySetting == GraphicSetting::Custom_QualitySetting::LOW;
        // Without a container on the field there is no crowd, and blending stays on unless the
        // quality is low.
        globalShaderValues["_INSTANCING_BLEND"] = !isLow && (!field || field->Count() < kCrowd) ? 1 : 0;
    }
    time += static_cast<float>(frame().delta);
    globalShaderValues["_G_ElapsedTime"] = time;
    globalShaderValues["_G_TimeRuns"] = frame().scale != 0 ? 1.0f : 0.0f;
    const bool isElsewhere = state == State::BATTLE || state == State::BATTLE_RESULT || state == State::CUTSCENE;
    // Keeps the ground position that BattleEnvironment has set to zero from being overwritten.
    if (isElsewhere) return;
    constexpr float kHeight = 100, kOffset = 5;
    // A camera set by SetGroundCam goes first; with none, or after a null there, the game's own
    // camera gives the position.
    const Vec3 ground = groundCamera ? CameraMathHelper::CalcGroundPos(groundCamera->object().forward(),
                                                                       groundCamera->object().position())
                                     : GameCameraController::CamGroundPosition();
    const float keepsHeight = state == State::TERRITORY ? 1 : 0;
    globalShaderValues["_G_CamGroundPosition"] = Vec4(ground.x + kOffset, kHeight, ground.z + kOffset, keepsHeight);
}
void GraphicSetting::SetGroundCam(Camera* camera) {
    GraphicRoot::Instance().groundCamera = camera;
}
float GraphicSetting::ElapsedTime() {
    return GraphicRoot::ValidInstance() ? GraphicRoot::Instance().time : 0;
}

// The screen with a margin around it that shrinks as the view zooms out. Halfway, at zoom 40, far
// is 0.5 and the shares are 0.21 and 0.25: a screen of 1000 x 2000 gets x = 420 and y = 500, so
// the rect starts at (-420, -500) and measures 1840 x 2640. That leaves 140 beyond the far edge.
// Without a view, far is 0 and the margins are those of zoom 15.
Rect GraphicSetting::FieldScreenRect() {
    const CamComponent* const view = GameCameraController::CurCamComponet();
    const Vec2 screen = screenSize();
    const float far = view ? inverseLerp(15, 65, view->CurrentZoom()) : 0;
    const float longest = std::max(screen.x, screen.y);
    const float x = lerp(0.32f, 0.1f, far) * longest, y = lerp(0.42f, 0.08f, far) * longest;
    return {-x, -y, 2 * x + screen.x, 1.28f * y + screen.y};  // only a little at the top, where objects are far away
}

}  // namespace game
