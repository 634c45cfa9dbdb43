// Lies over the map of alliances and finds guilds there, by name or in a list. If a guild's master looks for a guild to
// place above or below his own, he applies to one by tapping it.
//     Open<GUI_GuildAllianceWindow>({.RequestParent = true});
#pragma once
#include "engine/Animator.h"
#include "model/guild/GuildBaseInfo.h"
#include "ui/guild/GuildCard.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "world/alliances/GuildAlliance.h"

namespace game {
namespace proto {
struct GS_GUILD_BASE_INFO_ACK;
struct GS_GUILD_LIST_ACK;
}  // namespace proto

class GUI_GuildAllianceWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        std::string SearchGuildKeyword;  // initial search text
        bool RequestParent = false, RequestChild = false;
    };
    struct ItemData {
        GuildBaseInfoObj guild;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "guildlist";
        BoundGroup<GuildCard> guild{""};
        Bound<Sprite> m_spr_GuildNational{"m_spr_GuildNational"};  // for developers
        Bound<Button> m_btn_GuildNational{"m_btn_GuildNational"};

    protected:
        void OnInitialized() override { NotifyOnClick(m_btn_GuildNational); }
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<UIButtonEx> m_btn_FindGuild{"m_btn_FindGuild"}, m_btn_Back{"m_btn_Back"}, m_btn_GuildList{"m_btn_GuildList"},
        m_btn_Detail{"m_btn_Detail"};
    Bound<UIButtonEx> m_btn_GuildListMini{"m_btn_GuildListMini"}, m_btn_Arrow{"m_btn_Arrow"};  // show and hide the list
    Bound<Input> m_ipt_FindName{"m_ipt_FindName"};
    Bound<UISheet> m_sheet_Guilds{"m_sheet_Guilds"};
    Bound<Animator> m_Animator{"m_Animator"};

    bool SeeksGuildAbove() const { return m_param.RequestParent; }
    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void OnClickFind();
    void OnClickGuildList();
    void ToggleList();

    void AskForPage();
    void AskAgain();
    void FillView();  // a list that fits into its view can't be dragged to its end
    void OnListed(const proto::GS_GUILD_LIST_ACK& answer);
    void OnDragged();
    void OnScrolled();
    void OnRow(ItemData& item);
    void OnFlag(ItemData& item);

    void OnGuild(const GuildData& guild);  // a guild on the map was tapped
    void OnFreePlace(const GuildAlliance::Place& place);
    void AskForPlace(const GuildAlliance::Place& place);  // for the player's guild, below another one
    void AskToJoin(const GuildData& guild);
    void Apply(ObjID guild, bool asParent);
    void Accept(ObjID sender, ObjID receiver);
    void OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer);

    PARAM m_param;
    std::string m_found;   // the last name searched for
    int m_page = 0;        // the last page received
    int m_lastSeen = 0;    // last row when the player began to scroll
    double m_askedAt = 0;  // when the last page was requested
    bool m_hasAll = false, m_isListOpen = false;
};

}  // namespace game
