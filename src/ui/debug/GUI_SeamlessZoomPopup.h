// How quickly the field's view moves, and how large icons are, tuned while the game runs. What was entered is there
// again the next time, but only the button applies it.
#pragma once
#include "engine/VideoPlayer.h"
#include "ui/debug/DebugWindow.h"

namespace game {

class GUI_SeamlessZoomPopup final : public DebugPopup {
public:
    // Four limits and four speeds; then three scales for each kind of icon, and an empty place after them.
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
