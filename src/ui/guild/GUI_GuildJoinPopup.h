// Sends a player's application to a guild that chooses its members.
#pragma once
#include "core/ObjID.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_GUILD_APPLY_ACK;
}

class GUI_GuildJoinPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID guildID;
    };
    Bound<Input> ipt_Message{"ipt_Message"};
    Bound<UIButtonEx> btn_Send{"btn_Send"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void CheckMessage();
    void OnClickSend();
    void OnSent(const proto::GS_GUILD_APPLY_ACK& answer);
    PARAM m_param;
};

}  // namespace game
