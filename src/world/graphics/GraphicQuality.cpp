// The levels of graphics quality: finds the one that suits the phone, applies the player's choice, and offers a lower
// one when the game is slow.
#include <algorithm>
#include <deque>
#include <numeric>

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/time/FrameRateCalculator.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "engine/Device.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "platform/device/DisplayDeviceManager.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/SceneEffects.h"
#include "world/graphics/GraphicRoot.h"
#include "world/territory/TerritoryCutSceneManager.h"

namespace game {
using namespace engine;

// What a quality changes. The number of the quality is the index into kLevels, so the rows there
// must keep the order of the enum.
struct Level {
    float mipBias;
    int shaderDetail;
    float eyesightSpeed;
    bool hasCustomFog;
    AllowedPostEffects allowed;
};
static constexpr Level kLevels[] = {
    {0.5f, 200, 0.1f, false, {false, false, false, false, false, false}},
    {0, 300, 0.25f, true, {false, false, false, false, false, false}},
    {-0.5f,
     400,
     0.35f,
     true,
     {.chromaticAberration = false,
      .bloom = true,
      .motionBlur = true,
      .screenBlur = true,
      .antiAliasing = false,
      .depthOfField = true}},
};

void GraphicSetting::SetGraphicLevel(EnumGraphicQuality quality) {
    // Numbers outside 0 to 2 are clamped, so that they can't reach past kLevels.
    // customQualitySetting gets the clamped index, which EyeReqSpeedLimit then uses without a
    // check. The stored choice in LocalData isn't touched; callers write it themselves.
    const int index = std::clamp(static_cast<int>(quality), 0, 2);
    const Level& level = kLevels[index];
    globalShaderValues["_G_MipmapBias"] = level.mipBias;
    globalShaderValues["WORLD_CUSTOM_FOG"] = level.hasCustomFog ? 1 : 0;
    screen().quality = index;
    screen().shaderDetail = level.shaderDetail;
    customQualitySetting = static_cast<Custom_QualitySetting>(index);
    allowed = level.allowed;
    GameCameraController::SetCameraGraphicQualitySetting();
    GraphicOptimizer::ApplyAll();
    TerritoryCutSceneManager::RefreshTrucks();
}
float GraphicSetting::EyeReqSpeedLimit() {
    return kLevels[static_cast<int>(customQualitySetting)].eyesightSpeed;
}

void GraphicSetting::SetGraphicLevelAuto() {
    // END means that no quality has been stored yet. Once one is stored, later calls just apply it
    // and leave the resolution alone.
    if (LocalData::Graphic_Quality == EnumGraphicQuality::END) {
        LocalData::Graphic_Quality = CalcGraphicQuality();
        DisplayDeviceManager::Instance().SetScreenResolution(eResolutionQuality::High, EnumSaveResolution::No);
    }
    SetGraphicLevel(LocalData::Graphic_Quality);
}

// Phones other than iPhones must first pass the least shader level and memory; 2048 MB is already
// too little. Then the graphics score decides, and the total score counts only when the graphics
// score is beyond the last bound.
EnumGraphicQuality GraphicSetting::CalcGraphicQuality() {
    constexpr int kLeastShaderLevel = 50, kLeastMemoryMB = 2049;
    constexpr float kGraphics[] = {4, 6, 10000}, kTotal[] = {18, 28, 10000};
    const Device& phone = device();
    if (phone.platform == Platform::IPhone) return EnumGraphicQuality::MID;
    LocalData::DeviceTotalScore = phone.totalScore;
    LocalData::DeviceGFXScore = phone.graphicsScore;
    if (phone.shaderLevel < kLeastShaderLevel || phone.memoryMB < kLeastMemoryMB) return EnumGraphicQuality::LOW;
    const auto below = [](const float(&bounds)[3], float score) {
        // Finds the first bound above the score, so a score equal to a bound belongs to the next
        // level: with kGraphics, 3.9 gives 0, 4 gives 1 and 6 gives 2.
        return static_cast<int>(std::ranges::upper_bound(bounds, score) - std::begin(bounds));
    };
    const int byGraphics = below(kGraphics, phone.graphicsScore);
    // A graphics score of 10000 or more gives 3, which is no level. Then a total of 20 gives 1 and
    // one of 28 gives 2, which is also the cap.
    return static_cast<EnumGraphicQuality>(byGraphics < 3 ? byGraphics : std::min(below(kTotal, phone.totalScore), 2));
}

// Offers the lowest quality when the game has been slow for a while. The player is only asked once.
Routine GraphicRoot::WatchFrameRate() {
    constexpr std::size_t kSamples = 15;
    constexpr double kLowRate = 20;
    constexpr int kLowSeconds = 4;
    std::deque<double> rates;
    for (int low = 0; !LocalData::LowFrameAlarmed;) {
        co_await seconds(1);
        // Seconds outside the game are left out, but the rates and the count so far are kept.
        if (!GameFlow::IsInGame() || !GameFlow::HasEntered()) continue;
        if (rates.size() == kSamples) rates.pop_front();
        rates.push_back(FrameRateCalculator::FrameRate());
        const double mean = std::accumulate(rates.begin(), rates.end(), 0.0) / static_cast<double>(rates.size());
        // Counts low means in a row, and a single better one starts again from 0. The window must
        // be full first, so the earliest offer comes after 15 + 4 = 19 samples, at the fifth low
        // mean.
        low = rates.size() == kSamples && mean <= kLowRate ? low + 1 : 0;
        if (low <= kLowSeconds) continue;
        // Set before the question and before the check for LOW, so it ends the watch in either
        // case, whatever the player answers.
        LocalData::LowFrameAlarmed = true;
        if (LocalData::Graphic_Quality == EnumGraphicQuality::LOW) co_return;
        PlayerMessage::Ask(Util::Text("UI_COMMON_NOTICE"), Util::Text("UI_GRAPHIC_QUALITY_SET_LOW"),
                           PlayerMessage::Buttons::YesNo, [](bool yes) {
                               if (!yes) return;
                               LocalData::Graphic_Quality = EnumGraphicQuality::LOW;
                               GraphicSetting::SetGraphicLevel(EnumGraphicQuality::LOW);
                               DisplayDeviceManager& display = DisplayDeviceManager::Instance();
                               // Tries the smallest size first and takes the first one that the
                               // display lists. If it has neither, the resolution stays.
                               for (const auto size : {eResolutionQuality::Low, eResolutionQuality::Medium}) {
                                   if (!display.ResolutionList().contains(size)) continue;
                                   display.SetScreenResolution(size, EnumSaveResolution::No);
                                   return;
                               }
                           });
    }
}

}  // namespace game
