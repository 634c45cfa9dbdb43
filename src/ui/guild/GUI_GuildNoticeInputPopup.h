// Writes a notice for all members of the guild. It can also go out by mail, or become the main notice.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_GUILD_NOTICE_CREATE_ACK;
}

class GUI_GuildNoticeInputPopup final : public PopupDisplay {
public:
    Bound<Input> input_Notice{"input_Notice"};
    Bound<Label> lbl_Marked{"lbl_Marked"};  // the typed text, with forbidden parts in red
    Bound<Toggle> tgl_Mail{"tgl_Mail"}, tgl_Main{"tgl_Main"};
    Bound<Button> btn_Write{"btn_Write"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    void OnTyped();
    void OnClickWrite();
    void OnWritten(const proto::GS_GUILD_NOTICE_CREATE_ACK&);
};

}  // namespace game
