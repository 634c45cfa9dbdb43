// Congratulates the player on his new guild.
#pragma once
#include <string>

#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildCelebratePopup final : public PopupDisplay {
public:
    struct PARAM {
        bool bGuildCreate = false;  // the player has founded the guild
        std::string guildName;
    };
    Bound<Label> lbl_GuildName{"lbl_GuildName"};
    Bound<SceneObject> go_Created{"go_Created"}, go_Joined{"go_Joined"};
    Bound<Button> btn_OK{"btn_OK"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
