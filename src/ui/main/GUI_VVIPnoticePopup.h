// Invites players who spend much to the publisher's club, with a picture from the publisher.
#pragma once
#include "engine/Animator.h"
#include "platform/sdk/CommonInfos.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_VVIPnoticePopup final : public PopupDisplay {
public:
    struct PARAM {
        EnumVIPUserGrade grade{};
        Corvane::CorvaneNoticeInfos CorvaneBannerInfos;  // one of them has the picture
    };
    Bound<Button> btn_Apply{"btn_Apply"}, btn_Close{"btn_Close"};
    Bound<TextureWidget> tex_PopupImage{"tex_PopupImage"};
    Bound<Toggle> toggle_DailyCheck{"toggle_DailyCheck"};  // don't show the popup again today
    Bound<SceneObject> go_TextureLoading{"go_TextureLoading"}, go_TextrueEffect{"go_TextrueEffect"};
    Bound<Animator> anim_TextrueEffect{"go_TextrueEffect"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    bool UpdateBanner();  // false: there is no banner for the player
    void OnImage(Texture* texture, const std::string& name);
    void OnStartPlayed(bool done);
    void OnEndPlayed(bool) { Close(); }
    void OnClickApply();
    void OnClickClose();

    PARAM m_param;
};

}  // namespace game
