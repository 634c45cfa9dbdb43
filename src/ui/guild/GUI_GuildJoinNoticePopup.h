// Offers two ways: a player without a guild can join one or found his own, and a member can get more honour, which lets
// him receive all gifts at once.
#pragma once
#include <functional>

#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildJoinNoticePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::string title, detail, join;  // join: text of the button
        std::function<void()> cbJoin, cbCreate;
        bool usePrice = false;  // whether to show the price of founding a guild
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Detail{"lbl_Detail"};
    Bound<UIButtonEx> btn_Join{"btn_Join"}, btn_Create{"btn_Create"};
    Bound<Label> lbl_Join{"btn_Join/lbl_Join"}, lbl_Price{"btn_Create/lbl_Price"};

protected:
    void OnBuilt() override;

private:
    void OnClick(const std::function<void()> PARAM::*choice);
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
