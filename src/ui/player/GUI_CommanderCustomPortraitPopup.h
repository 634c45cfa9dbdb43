// Lets the player use a picture of his own as his portrait. He takes or chooses one, sees how it looks, and uploads it.
// He can upload the next one only some days later.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommanderCustomPortraitPopup final : public PopupDisplay {
public:
    Bound<Sprite> spr_Portrait{"spr_Portrait"};
    Bound<CustomPortrait> custom_Portrait{"custom_Portrait"};
    Bound<SceneObject> go_Gallery{"go_Gallery"};  // hint for players without a picture of their own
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
