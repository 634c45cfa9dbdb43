// For developers: tunes how quickly the view of the field map moves and how large its icons are, while the game runs.
// Values are still there the next time, speeds and limits as whole numbers, but only the button applies them.
#pragma once
#include "engine/VideoPlayer.h"
#include "ui/debug/DebugWindow.h"

namespace game {

class GUI_SeamlessZoomPopup final : public DebugPopup {
public:
    // Four range limits and four speeds. Then, for each kind of icon, three scales and an unused place.
    BoundList<Input> ipt_Values{"ipt_Values", 36};
    Bound<Button> btn_Apply{"btn_Apply"}, btn_Play{"btn_Play"};
    Bound<Label> lbl_BaseZoomAmount{"lbl_BaseZoomAmount"};
    Bound<VideoPlayer> player{"player"};

protected:
    void OnBuilt() override;

private:
    void OnClickApply();
    void OnClickPlay();
};

}  // namespace game
