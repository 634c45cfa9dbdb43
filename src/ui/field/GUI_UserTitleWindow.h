// The titles of the server, which its general gives to other players: he appoints some, and has others hunted.
//     GUI_UserTitleWindow::OpenFor(city);
#pragma once
#include "ui/controls/Controls.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct FODCity;
struct FoundUser;
struct RoleObj;

class GUI_UserTitleWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        ObjID city;  // the capital; no title can change while it is destroyed
    };
    static void OpenFor(const ObjID& city) { Open<GUI_UserTitleWindow>({.city = city}); }

    struct Holder {
        std::string name, level, guildNick, battlePower;
        std::uint64_t portrait = 0;
        bool operator==(const Holder&) const = default;
    };
    struct HolderView {
        Bound<Sprite> spr_Portrait{"spr_Portrait"};
        Bound<CustomPortrait> cp_Portrait{"cp_Portrait"};
        Bound<Label> lbl_UserName{"lbl_UserName"}, lbl_Level{"lbl_Level"}, lbl_GuildNick{"lbl_GuildNick"};
        Bound<Label> lbl_BattlePower{"lbl_BattlePower"};
        void Show(const Holder& holder) const;
    };
    struct ItemData {
        std::int64_t kind = 0;
        std::string title, buffs, emptyText;
        std::optional<Holder> holder;
        bool canGive = false;  // whether the player may give titles
        bool isLost = false;   // whether the capital is destroyed
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum { kAssign, kDischarge };
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Buff{"lbl_Buff"};
        Bound<SceneObject> go_AssigeUser{"go_AssigeUser"}, go_Empty{"go_Empty"};  // with a holder, and without
        BoundGroup<HolderView> holder{"go_AssigeUser"};
        Bound<Button> btn_Discharge{"go_AssigeUser/btn_Discharge"};
        Bound<UIButtonEx> btn_Assign{"go_Empty/btn_Assign"};
        Bound<Sprite> spr_AssignDimmed{"go_Empty/spr_AssignDimmed"};
        Bound<Label> lbl_EmptyText{"go_Empty/lbl_EmptyText"}, lbl_EmptyLock{"go_Empty/lbl_EmptyLock"};
        void ShowLock();  // how long the title can't be given

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Buff{"lbl_Buff"}, lbl_EmptyUser{"lbl_EmptyUser"};
    Bound<SceneObject> go_AssignUser{"go_AssignUser"};
    BoundGroup<HolderView> chief{"go_AssignUser"};
    Tabs pages{"rdo_TitleMenu", "sheet_RoleTabs", 2};  // appointed players, wanted players
    BoundList<UISheet> sheet_RoleTabs{"sheet_RoleTabs", 2};
    Bound<Label> lbl_Speech{"lbl_Speech"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForTitles();
    Ptr<const FODCity> LostCity() const;  // null while the capital stands
    void Begin() { pages.Select(0); }
    void OnPage(int page);
    void ShowChief();
    void ShowTitles();
    void PassTime();
    void ShowRestoring();

    void OnClickButton(ItemData& title, int button);
    void Assign(std::int64_t kind);
    void OnChosen(const FoundUser& user);
    void Give(std::uint64_t user, std::int64_t kind);
    void Discharge(std::int64_t kind);
    void TakeBack(std::uint64_t title);
    bool RefuseWhileLost() const;

    PARAM m_param;
    std::int64_t m_given = 0;  // the title that the player is about to give
};

}  // namespace game
