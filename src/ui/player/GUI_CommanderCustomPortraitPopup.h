// A picture of the player's own as his portrait: he takes or chooses one, sees how it looks, and sends it in. The next
// one may follow after some days.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommanderCustomPortraitPopup final : public PopupDisplay {
public:
    Bound<Sprite> spr_Portrait{"spr_Portrait"};
    Bound<CustomPortrait> custom_Portrait{"custom_Portrait"};
    Bound<SceneObject> go_Gallery{"go_Gallery"};  // the hint for who has none yet
    Bound<UIButtonEx> btn_Gallery{"btn_Gallery"}, btn_Camera{"btn_Camera"}, btn_applyChange{"btn_applyChange"};
    Bound<SceneObject> go_timedtaskButton{"go_timedtaskButton"};
    Bound<Label> lbl_time{"go_timedtaskButton/lbl_time"};
    void onDestroy() override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { LetGo(); }
    void OnClosed(bool) override { LetGo(); }

private:
    void ShowPortrait();
    void ShowButtons();
    void OnClick_Gallery();
    void OnClick_Camera();
    void OnClick_Change();
    void OnChosen(bool isChosen);
    void LetGo();
    Ref<Texture> m_chosen;
};

}  // namespace game
