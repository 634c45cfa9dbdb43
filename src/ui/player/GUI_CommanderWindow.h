// Shows the player's commander: his points, his rank and its salary, his equipment, and his portrait.
//     Open<GUI_CommanderWindow>({.page = GUI_CommanderWindow::Page::Rank});
//     Open<GUI_CommanderWindow>({.upgraded = helmet});
#pragma once
#include "ui/controls/CustomPortrait.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/items/GUI_EquipmentProductionInfo.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/player/CommanderEquipment.h"
#include "ui/player/CommanderRank.h"

namespace game {
// The declarations below use these three types only through references, so forward declarations
// are enough. A member that held one by value would need the full definition.
struct DATA_BASE_INFO_EQUIPMENT_SLOT;
struct UI_COMMANDER_EQUIPMENT_UPGRADE;
namespace proto {
struct GS_USER_NAME_UPDATE_ACK;
}

// Keeps the widgets of all four pages as members of one object, so changing page does not open
// another window. What can be restored sits in m_at; the private fields after it are not part of
// PARAM and begin again from their defaults in a new window.
class GUI_CommanderWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // Info is the first value, so a value-initialized Page, such as m_pageBefore{}, means Info.
    enum class Page { Info, Rank, Equipment, Portrait };  // the first three have a tab
    // An aggregate with defaults, so callers name just the fields they need, in the order declared
    // here, as designated initializers require. With {.upgraded = helmet} the page stays at Info,
    // so page alone does not tell that an upgrade is wanted; IsUpgrading tests the piece instead.
    struct PARAM {                                        // what the window shows; going back restores it
        Page page = Page::Info;
        ObjID piece = {};        // the piece of equipment whose popup is open
        std::int64_t place = 0;  // the place to fill with a piece; 0: none
        ObjID upgraded = {};     // the piece to upgrade with `materials`
        std::vector<ObjID> materials = {};
        std::optional<CommanderEquipment::PutOn> putOn = {};  // plays its effect once
    };

    struct Tab {
        Bound<UIButtonEx> button{""};
        Bound<SceneObject> selected{"selected"}, goNewMark{"goNewMark"};
        Bound<Label> lblNewMarkCount{"goNewMark/lblNewMarkCount"};
    };
    struct Buttons {
        Bound<UIButtonEx> m_btnCommanderName{"m_btnCommanderName"}, m_btnNickNameChange{"m_btnNickNameChange"};
        Bound<UIButtonEx> m_btnCommanderPortrait{"m_btnCommanderPortrait"}, m_btnCommanderBuff{"m_btnCommanderBuff"};
        Bound<UIButtonEx> m_btnCommanderTactics{"m_btnCommanderTactics"}, m_btnPreferences{"m_btnPreferences"};
        Bound<SceneObject> m_goNewmark_ChangePortrait{"m_btnCommanderPortrait/m_goNewmark_ChangePortrait"};
    };
    // InfoPage binds this struct three times under different roots. The names are therefore
    // relative, and a widget added here has to exist under all three roots.
    struct Points {
        Bound<Label> m_lblPointName{"m_lblPointName"}, m_lblPoint{"m_lblPoint"}, m_lblTime{"m_lblTime"};
        Bound<ProgressBar> m_prgGauge{"m_prgGauge"};
        Bound<UIButtonEx> m_btnCharge{"m_btnCharge"}, m_btnIcon{"m_btnIcon"};
        KeptUIEffect effect{"m_goFxRoot"};
    };
    struct InfoPage {
        Bound<Label> m_lblExpName{"m_lblExpName"}, m_lblExp{"m_lblExp"};
        Bound<ProgressBar> m_prgExpGauge{"m_prgExpGauge"};
        Bound<Sprite> m_sprPortrait{"m_sprPortrait"};
        Bound<CustomPortrait> m_customPortrait{"m_customPortrait"};
        Bound<SceneObject> m_goAdd{"m_goAdd"}, m_goNudge{"m_goNudge"};
        Bound<Label> m_lblTacticsNudge{"m_goNudge/m_lblTacticsNudge"};
        Bound<UIButtonEx> m_btnHelp{"m_btnHelp"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        BoundGroup<Points> actions{"m_binderHaviorPoint"}, nano{"m_binderPointNano"}, sack{"m_binderPointSack"};
    };
    struct PortraitPage {
        // Sets how many buttons btn_Portrait binds, so the layout needs a matching number of them.
        static constexpr int kModels = 4;
        Bound<UIButtonEx> btn_Change{"btn_Change"}, btn_CustomPort{"btn_CustomPort"}, btn_UseCustom{"btn_UseCustom"};
        BoundList<UIButtonEx> btn_Portrait{"btn_Portrait", kModels};
        Bound<SceneObject> go_Select{"go_Select"}, go_CustomSelect{"go_CustomSelect"}, go_CustomAdd{"go_CustomAdd"};
        Bound<SceneObject> go_newMark{"go_newMark"}, go_tooltip{"go_tooltip"};
        Bound<Sprite> spr_UseCustom{"spr_UseCustom"};
        Bound<CustomPortrait> _CustomPort{"_CustomPort"};
    };

    // Three entries, although Page has four values. Info, Rank and Equipment have the values 0 to
    // 2, while Portrait is 3 and would lie past the end if it were used as an index here.
    BoundGroups<Tab> tabs{"go_AnchorTopLeft/m_btnCategories", 3};
    BoundGroup<InfoPage> info{"m_binder_UIMainInfo"};
    BoundGroup<CommanderRank> rank{"m_binder_UIRank"};
    // A plain member, unlike the other three pages, which are bound as a group below a named root.
    // No root path is given for it here.
    CommanderEquipment equipment;
    BoundGroup<PortraitPage> portrait{"m_binder_UIPortrait"};

    // Around the pages
    Bound<SceneObject> go_AnchorTopLeft{"go_AnchorTopLeft"};
    BoundGroup<Buttons> buttons{"go_AnchorBottomLeft"};
    Bound<TextureWidget> m_CommanderModel{"m_CommanderModel"};
    Bound<Label> m_lblCommanderLevelName{"m_lblCommanderLevelName"}, lblLevelUI_Commander{"lblLevelUI_Commander"};
    Bound<Sprite> sprLevelUIBG_Commander{"sprLevelUIBG_Commander"};
    // Each of these roots has its label or button bound by a path that starts with the root's
    // name. Renaming or moving a root in the layout means changing those paths too.
    Bound<SceneObject> m_goBattlePower{"m_goBattlePower"}, m_goServer{"m_goServer"}, m_goVIPInfo{"m_goVIPInfo"};
    Bound<Label> m_lblBattlePoint{"m_goBattlePower/m_lblBattlePoint"}, m_lblMyServer{"m_goServer/m_lblMyServer"};
    Bound<Label> m_lblVipLevel{"m_goVIPInfo/m_lblVipLevel"};
    Bound<UIButtonEx> m_btnServerList{"m_goServer/m_btnServerList"}, m_btnVIP{"m_goVIPInfo/m_btnVIP"};
    Bound<SceneObject> m_goRankRoot{"m_goRankRoot"};
    Bound<GUI_RankSlotWrapper> m_wrapper_Rank{"m_goRankRoot/m_wrapper_Rank"};
    Bound<ProgressBar> m_pbarRank{"m_goRankRoot/m_pbarRank"};
    Bound<Label> m_lblRankName{"m_goRankRoot/m_lblRankName"}, m_lblRankExp{"m_goRankRoot/m_lblRankExp"};
    Bound<Label> m_lblRankDate{"m_goRankRoot/m_lblRankDate"};
    BoundList<Sprite> m_spr_Grade{"m_goRankRoot/m_spr_Grade", 5};
    Bound<UIButtonEx> m_btn_RankHelp{"m_goRankRoot/m_btn_RankHelp"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void AskAgain();  // after a login, when answers may be lost
    void GoTo(Page page);
    void Arrive();
    void OnClickTab(Page page);
    void ShowPage();
    void ShowTabs();
    void ShowHeader();
    void ShowModel(std::uint64_t model);
    void Tick();
    void AskForRanks();
    void OnRenamed(const proto::GS_USER_NAME_UPDATE_ACK& answer);

    // Going to other windows
    void OnClickName();
    void OnClickPortrait();
    void OnClickBuffs();
    // Hands over m_at so that coming back finds the same page and selection. Anything that has to
    // survive the trip belongs in PARAM, not in a separate field.
    void OnClickTactics() { LeaveFor("GUI_CommanderTacticsWindow", m_at); }
    void OnClickPreferences() { LeaveFor("GUI_PreferencesWindow", m_at); }
    void OnClickHonor();
    void OnClickServers();

    // Returns a reference, so the result has to be an object that outlives the call, such as one
    // of the groups in InfoPage, and not a temporary.
    const Points& PointsOf(EnumResourcePoint points) const;
    void ShowInfo();
    void ShowPoints();
    void OnClickCharge(EnumResourcePoint points);
    void OnClickPoints(std::string_view textKey);

    static bool HasNewPortrait();
    void BeginPortrait();
    void ShowPortraits();
    void OnClickModel(std::uint64_t model);
    void OnClickUseCustom();
    void OnClickUpload();
    void OnUploaded();
    void OnClickTakePortrait();
    Routine HidePortraitTip();

    // CommanderRank.cpp
    void BindRank();
    void BeginRank();
    void ShowRankHeader();
    void ShowRequirements();
    void ShowSalary();
    void OnChooseRank(CommanderRank::RankRow& row);
    void OnClickRanking();
    void OnClickSalary();
    void OnClickRewards();

    // CommanderEquipment.cpp
    bool IsUpgrading() const { return !m_at.upgraded.IsEmpty(); }
    void BindEquipment();
    void BeginEquipment();
    void ShowEquipment();
    void ShowPieces();
    void ShowPieceButtons();
    void ShowWorn();
    void ShowUpgrade();
    void ShowGrowth();
    void ShowMaterials(bool areUsedUp);
    void OpenPiece(const ObjID& piece);
    // End is nested in GUI_EquipmentProductionInfo, and a nested type cannot be forward declared
    // from outside its class. That is why this header includes the whole definition.
    void OnPieceClosed(const ObjID& piece, GUI_EquipmentProductionInfo::End end);
    void OnClickPiece(CommanderEquipment::Piece& piece);
    void OnClickMaterial(CommanderEquipment::Material& material);
    void OnClickSelectAll();
    void OnClickFilter();
    void OnFilterClosed(bool isReset);
    void OnClickMake();
    void OnClickWorn(CommanderEquipment::WornSet& row, int place);
    void OnPutOn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed);
    // Takes its argument by value, so the routine has its own copy even if m_at.putOn is cleared
    // or replaced while the effect plays.
    Routine PlayPutOn(CommanderEquipment::PutOn putOn);
    void EndUpgrade();
    void OnClickUpgrade();
    void OnUpgraded(const UI_COMMANDER_EQUIPMENT_UPGRADE& upgraded);
    Routine PlayUpgrade(bool isNewLevel);
    void ForgetMarks();

    PARAM m_at;
    Page m_pageBefore{};        // the page before Portrait
    std::int64_t m_rank = 0;    // the rank whose requirements are shown
    std::uint64_t m_model = 0;  // the portrait that the player looks at
    bool m_usesCustom = false;
    bool m_hasSelectedAll = false;  // the button now clears the selection
    // Not the same as IsUpgrading, which tells that a piece has been picked for an upgrade,
    // whether or not an effect is running.
    bool m_isUpgraded = false;      // the effect of an upgrade is playing
    RoutineHandle m_effect;
};

}  // namespace game
