// Offers a piece of equipment for watching one advert, only once and for a short time.
#pragma once
#include "ui/controls/AdvertButton.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AdItemPopup final : public PopupDisplay {
public:
    Bound<Label> lbl_Grade{"lbl_Grade"}, lbl_Time{"lbl_Time"};
    BoundGroup<ItemSlot> ItemReward{"ItemReward"};
    AdvertButton btn_View{"btn_View"};
    Bound<SceneObject> fx_ad{"fx_ad"}, go_Loading{"go_Loading"};
    Bound<TextureWidget> tex_Image{"tex_Image"};
    Bound<Button> btn_Close{"btn_Close"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowReward();
    void ShowButton();
    void Tick();
    void OnClickView();
};

}  // namespace game
