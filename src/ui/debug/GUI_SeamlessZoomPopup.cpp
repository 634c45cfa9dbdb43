#include "ui/debug/GUI_SeamlessZoomPopup.h"

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "engine/Named.h"
#include "engine/Preferences.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"

namespace game {

static constexpr std::size_t kRanges = 4, kSpeeds = 2 * kRanges;  // where the range limits end, and the speeds

static float* ValueAt(std::size_t place) {  // null for an unused place
    constexpr std::size_t kRows[] = {0, 2, 1, 3, 6, 7, 5};
    if (place < kRanges) return &SeamlessManager::ZoomSpeeds[place].RangeLimit;
    if (place < kSpeeds) return &SeamlessManager::ZoomSpeeds[place - kRanges].Speed;
    const std::size_t row = place / 4 - 2, column = place % 4;
    return column < 3 ? &SeamlessManager::Scale_Data()[kRows[row]].Scales[column] : nullptr;
}
static CamComponent_Seamless* View() {
    return dynamic_cast<CamComponent_Seamless*>(GameCameraController::CurCamComponet());
}

void GUI_SeamlessZoomPopup::OnBuilt() {
    using Me = GUI_SeamlessZoomPopup;
    if (View()) lbl_BaseZoomAmount->text = *Format("{0}", View()->Tuning.zoomAmount);
    for (std::size_t place = 0; place < ipt_Values.size(); ++place) {
        const float* const value = ValueAt(place);
        const std::string key = "sv" + std::to_string(place);
        if (!value) continue;
        ipt_Values[place]->value = place < kSpeeds ? std::to_string(preferences().get(key, static_cast<int>(*value)))
                                                   : *Format("{0}", preferences().get(key, *value));
    }
    BindControlEvent(btn_Apply, &Me::OnClickApply);
    BindControlEvent(btn_Play, &Me::OnClickPlay);
    player->file = "sample.mp4";
}
void GUI_SeamlessZoomPopup::OnClickApply() {
    for (std::size_t place = 0; place < ipt_Values.size(); ++place) {
        float* const value = ValueAt(place);
        const std::string key = "sv" + std::to_string(place);
        if (!value) continue;
        *value = ParseNumber<float>(*ipt_Values[place]->value).value_or(0);
        if (place < kSpeeds) {
            preferences().set(key, ToInteger<int>(*value));
        } else {
            preferences().set(key, *value);
        }
    }
    if (View()) View()->ZoomSpeed = SeamlessManager::GetZoomSpeedData(View()->CurZoom());
}
void GUI_SeamlessZoomPopup::OnClickPlay() {
    if (!player->isPlaying()) player->play();
}

static const Named<GUI_SeamlessZoomPopup> s_named;

}  // namespace game
