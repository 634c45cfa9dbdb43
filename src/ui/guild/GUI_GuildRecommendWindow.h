// Shows the guild that the server recommends to a player without one. Unless he looks at the guild or closes the popup,
// it appears again.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/guild/GuildCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_GUILD_BASE_INFO_ACK;
}

class GUI_GuildRecommendWindow final : public PopupDisplay {
public:
    BoundGroup<GuildCard> guild{"guild"};
    Bound<Label> lbl_Recommend{"lbl_Recommend"};
    Bound<UIButtonEx> btn_View{"btn_View"}, btn_Close{"btn_Close"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void OnClickView();
    void OnClickClose();
    void OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer);

    bool m_isAnswered = false;
};

}  // namespace game
