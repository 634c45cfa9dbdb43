// The main screen's menu on the right: fixed buttons that count what is new behind them, and two lists of shortcuts
// that come and go with the state of the game (Shortcuts.h).
#pragma once
#include <deque>
#include <functional>
#include <map>
#include <tuple>

#include "engine/Animator.h"
#include "engine/WidgetTween.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/IMainMenuBar.h"
#include "ui/main/Shortcuts.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct DATA_BASE_INFO_ITEM;
struct UI_SHOW_GUILD_TAX_GAIN_EFFECT;
struct ZoomParam;

class GUI_MainRightMenuBar final : public WindowDisplay, public IMainMenuBar {
public:
    enum class eCategory {
        Guild,
        Mail,
        Inventory,
        Herocamp,
        HeroScout,
        ChallengeEvent,
        SpecialEvent,
        HeroGroup,
        EventGroup,  // unfolds the event buttons
        EventNotice,
        Weekly,
        Chronicle,
        SeasonPass,
        Count
    };
    struct ShortCutSlot {
        Bound<SceneObject> goRoot{""};
        Bound<UIButtonEx> btnAction{"btnAction"};
        Bound<Label> lblCount{"lblCount"}, lblTitle{"lblTitle"};
        Bound<SceneObject> goNudge{"goNudge"};
        Bound<Sprite> sprNudge{"goNudge/sprNudge"}, sprIcon{"sprIcon"};
        Bound<SceneObject> goStartFxRoot{"goStartFxRoot"};
        Bound<Animator> animator{"animator"};
        Bound<SceneObject> Tooltip_Pos{"Tooltip_Pos"};

        void SetCount(std::int64_t count, bool isNew = false);  // also shows the mark; "N": new, but without a count
    };
    struct GuildTaxNoticeUI {
        Bound<Sprite> sprIcon{"sprIcon"};
        Bound<Label> lblText{"lblText"};
    };

    BoundGroups<ShortCutSlot> m_shortCutSlots{"m_shortCutSlots", static_cast<int>(eCategory::Count)};
    Bound<SceneObject> EventButtonGroup{"EventButtonGroup"};
    Bound<Animator> EventGroupAnimator{"EventButtonGroup"};
    Bound<UISheet> sheetDynamicSlot{"sheetDynamicSlot"}, sheetDynamicSlotCenter{"sheetDynamicSlotCenter"};
    Bound<SceneObject> m_goGroup_RightAppear{"m_goGroup_RightAppear"};  // hidden while the field map is zoomed out
    Bound<Animator> m_AnimAppearEffect{"m_AnimAppearEffect"};
    Bound<SceneObject> m_goGuildTaxNoticeRoot{"m_goGuildTaxNoticeRoot"};
    Bound<Animator> m_AnimGuildTaxNotice{"m_goGuildTaxNoticeRoot"};
    BoundGroups<GuildTaxNoticeUI> m_listGuildTaxNoticeUI{"m_goGuildTaxNoticeRoot/m_listGuildTaxNoticeUI", 5};
    Bound<SceneObject> m_GuildJoinNotice{"m_GuildJoinNotice"};
    Bound<Label> m_lblGuildJoinNotice{"m_GuildJoinNotice/label"};
    Bound<SceneObject> m_ShopNewNotice{"m_ShopNewNotice"};
    Bound<Label> m_lblShopNewNotice{"m_ShopNewNotice/m_lblShopNewNotice"};
    Bound<TweenRotation> m_TwMailLoop{"m_TwMailLoop"};
    KeptUIEffect mailEffect{"m_shortCutSlots1/goStartFxRoot"};

    GUI_MainRightMenuBar() { m_closedLifeTime = -1; }  // kept when closed: it remembers what the player has unfolded

    // Folds the event buttons, then calls `then`; at once if they are already folded.
    static void CloseMenu(std::function<void()> then = {});
    ShortCutSlot& GetShortCutSlot(eCategory category) const;
    void RefreshUI_HeroGroup(bool UseRate);  // shows a guide beside the heroes' button
    void PlayInventoryInsertAnimation();     // when a reward has flown into the bag
    void OnAppearMenu() override { m_AnimAppearEffect->play("gui_mainrightmenubar_out"); }
    void OnDisappearMenu() override { m_AnimAppearEffect->play("gui_mainrightmenubar_in"); }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowRightGroup();
    void OnClickShortCut(eCategory category);
    Routine Fold(std::function<void()> then);
    void AskForEventNotice();
    void OnShowLevel(const ZoomParam& zoom);
    void ShowBadge(eCategory category);
    void ShowBadges();
    void ShowGuild() { ShowBadge(eCategory::Guild); }
    void ShowInventory() { ShowBadge(eCategory::Inventory); }
    void ShowEvents();
    void ShowHeroes();
    void OnItemsChanged(const DATA_BASE_INFO_ITEM& changed);
    void ShowMail();
    void OnMailCame();
    Routine ShowReceivedMail();

    void Tick();
    void AskForInvasion();
    void ShowShortcuts();
    void OnClickDynamic(Shortcut& shortcut);
    void OnClickInfo(Shortcut& shortcut);
    void OnPopupClosed(const UI_POPUP_CLOSE& closed);

    void OnTaxGained(const UI_SHOW_GUILD_TAX_GAIN_EFFECT& gain);
    Routine ShowTaxes();
    Routine InviteToGuild();
    void ShowOffers();
    void TryShowShopBubble();
    Routine ShowShopBubble(std::string text);

    using Taxes = std::map<EnumResourcePoint, std::int64_t>;
    std::deque<Taxes> m_taxes;
    RoutineHandle m_fold, m_mailArrival, m_showTaxes, m_inviteToGuild, m_shopBubble;
    std::tuple<std::int64_t, std::int64_t, std::int32_t, bool> m_byTime;  // counts that change with time
    bool m_unfolded = false, m_cutSeen = false;                           // state of the upper list
    bool m_existEventNotice = false;
};

}  // namespace game
