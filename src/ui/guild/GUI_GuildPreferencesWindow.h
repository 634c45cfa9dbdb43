// Settings of a guild, page by page, which its master can change; and its place in an alliance, which all members see.
//     Open<GUI_GuildPreferencesWindow>({.page = GUI_GuildPreferencesWindow::kAlliance});
#pragma once
#include <functional>
#include <optional>

#include "model/guild/GuildRules.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GUI_GuildNationalityPopup.h"
#include "ui/guild/GuildAlliancePage.h"
#include "ui/guild/OwnGuildWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
namespace proto {
struct GS_GUILD_BASE_INFO_ACK;
}
struct DATA_BASE_INFO_GUILD_RANKNAME;

// There is no common save: names, description and join option have their own buttons, while a
// click on a language or flag is sent right away. Data events bring the result back to the pages.
class GUI_GuildPreferencesWindow final : public OwnGuildWindow {
public:
    // The order matters. Pages after kFirst match the tabs from left to right, IsOffered indexes a
    // table with them, and the search in Begin ends because kAlliance comes last.
    enum Page { kFirst, kDescription, kJoinOption, kRankNames, kLanguage, kNationality, kAlliance };
    struct PARAM {
        int page = kFirst;  // kFirst: the first one that the player may see
    };
    // Holds the saved name beside the player's text, so that a refresh can tell an edited row from
    // an untouched one.
    struct RankRow {
        EnumGuildMemberRank rank{};
        std::string name;
        std::string typed = {};  // what the player has typed instead
        // Leaves out typed, so typing alone doesn't make a row differ from a freshly built one.
        bool operator==(const RankRow& other) const { return rank == other.rank && name == other.name; }
    };
    class RankBlock : public UISheetBlock<RankRow> {
    public:
        Bound<Input> ipt_RankName{"ipt_RankName"};
        Bound<Button> btn_Rename{"btn_Rename"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const RankRow& row) override;

    private:
        // Copies the input into the row on each change, as the row and not the block is what the
        // window reads.
        void OnTyped();
    };
    struct LanguageRow {
        int language = 0;
        bool isOurs = false;
        bool operator==(const LanguageRow&) const = default;
    };
    class LanguageBlock : public UISheetBlock<LanguageRow> {
    public:
        Bound<Label> lbl_Language{"lbl_Language"};
        Bound<SceneObject> go_Selected{"go_Selected"};

    protected:
        void OnUpdatedBlock(const LanguageRow& row) override;
    };

    // kAlliance is also the number of tabs: pages 1 to 6 have one, kFirst has none.
    Tabs tabs{"btn_Tab", "go_Page", kAlliance};  // the first is kDescription

    // The number in go_Page is the page minus one, so go_Page0 belongs to kDescription and
    // go_Page5 to kAlliance.
    Bound<Input> ipt_Name{"go_Page0/ipt_Name"}, ipt_NickName{"go_Page0/ipt_NickName"}, ipt_Desc{"go_Page0/ipt_Desc"};
    Bound<UIButtonEx> btn_Name{"go_Page0/btn_Name"}, btn_NickName{"go_Page0/btn_NickName"},
        btn_Desc{"go_Page0/btn_Desc"};
    Bound<Label> lbl_NamePrice{"go_Page0/btn_Name/lbl_Price"}, lbl_NickNamePrice{"go_Page0/btn_NickName/lbl_Price"};

    // Tabs 0 to 2 stand for the join types 1 to 3; Begin and TypedJoinOption convert between them.
    Tabs joinTypes{"go_Page1/btn_JoinType", nullptr, 3};  // the first is EnumGuildJoinType::Free
    Bound<Input> ipt_JoinLevel{"go_Page1/ipt_JoinLevel"}, ipt_JoinPower{"go_Page1/ipt_JoinPower"};
    Bound<UIButtonEx> btn_JoinOption{"go_Page1/btn_JoinOption"};

    Bound<UISheet> sheet_RankNames{"go_Page2/sheet_RankNames"};
    Bound<UISheet> sheet_Languages{"go_Page3/sheet_Languages"};
    Bound<Sprite> spr_Nationality{"go_Page4/spr_Nationality"};
    Bound<UISheet> sheet_Nations{"go_Page4/sheet_Nations"};
    BoundGroup<GuildAlliancePage> alliance{"go_Page5"};

protected:
    void OnBuilt() override;
    void OnGoBackFromTitleMenu() override;

private:
    static bool IsOffered(int page);
    void Begin();
    void ShowPages();
    void OnTab(int tab);

    void ShowTexts();
    void OnClickName();
    void OnClickNickName();
    void OnClickDesc();
    void LeaveTexts(const std::function<void()>& leave);  // asks first if unsaved text would be lost
    // The caller passes the result of its own text check as refusal; yes is called with the new
    // text after the player has agreed.
    void AskToRename(const std::string& from, const std::string& to, GuildManager::FailedReason refusal,
                     void (GUI_GuildPreferencesWindow::*yes)(std::string));
    void ChangeName(std::string name);
    void ChangeNickName(std::string nickName);

    // Used for both the typed and the saved values, so one comparison decides whether there is
    // something to send. Its type is the number of the join type, not of the tab.
    struct JoinOption {
        int type = 0;
        std::optional<std::int64_t> level, power;  // none: no number was typed
        bool operator==(const JoinOption&) const = default;
    };
    JoinOption TypedJoinOption() const;
    void ShowJoinOption();
    void OnJoinType(int type);
    void OnJoinLevel();
    void OnJoinPower();
    void OnClickJoinOption();

    void ShowRankNames();
    void OnRename(RankRow& row);
    void OnRenamed(const DATA_BASE_INFO_GUILD_RANKNAME& renamed);
    void ShowLanguages();
    void OnLanguage(LanguageRow& row);
    void ShowNations();
    void OnNation(int& nationality);
    void ShowAlliance();
    void OnPlace(GuildAlliancePage::ItemData& item);
    void OnChangePlace(GuildAlliancePage::ItemData& item, int action);
    void Quit();
    // Takes the id by value, since it is called after the player has answered the question.
    void Kick(ObjID guild);
    void OnApply(GuildAlliancePage::ApplyData& item, int answer);
    void OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer);

    // Its page follows the open tab and doesn't stay what the caller passed.
    PARAM m_param;
    // An empty text counts as valid here, so a wrong first key in a cleared input leaves it empty
    // again.
    std::string m_joinLevel, m_joinPower;  // the last valid texts
    std::string m_sentDesc;                // until the server has answered
};

}  // namespace game
