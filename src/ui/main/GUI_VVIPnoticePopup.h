// Invites players who spend much to the publisher's club, with a picture of his.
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
    Bound<Toggle> toggle_DailyCheck{"toggle_DailyCheck"};  // not again today
    Bound<SceneObject> go_TextureLoading{"go_TextureLoading"}, go_TextrueEffect{"go_TextrueEffect"};
    Bound<Animator> anim_TextrueEffect{"go_TextrueEffect"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    bool UpdateBanner();  // false: there is none for him
    void OnImage(Texture* texture, const std::string& name);
    void OnStartPlayed(bool done);
    void OnEndPlayed(bool) { Close(); }
    void OnClickApply();
    void OnClickClose();

    PARAM m_param;
};

}  // namespace game
