// Asks the player to pay gems or a resource for something, then calls `pay`.
//     Open<GUI_AssetCashPopup>({.title = …, .message = …, .buttonTitle = …,
//                               .price = ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, 100), .pay = search});
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AssetCashPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::string title = {}, message = {}, buttonTitle = {};  // texts, not keys
        ObjID price = {};                                        // the amount in Value1
        std::function<void()> pay = {};
    };

    Bound<Label> m_lblContent{"m_lblContent"};
    Bound<UIButtonEx> m_btnResult{"m_btnResult"};
    Bound<Label> m_lblResult{"m_btnResult/m_lblResult"}, m_lblCost{"m_btnResult/m_lblCost"};
    Bound<Sprite> m_sprIcon{"m_btnResult/m_sprIcon"};

protected:
    void OnBuilt() override;

private:
    bool IsEnough() const;
    void ShowAll();
    void OnClickExec();

    PARAM m_param;
};

}  // namespace game
