// Shows what the player needs to know at the sniper's scope: bullets, zoom, his level, the hero who helps, and the
// rewards for a kill. Closing the window leaves the scope.
#pragma once
#include "engine/Animator.h"
#include "events/ClientEvents.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/modes/ModeHeroPanel.h"
#include "ui/sheets/UISheetBlock.h"
#include "ui/system/WindowDisplay.h"
#include "world/modes/SniperViewManager.h"

namespace game {
namespace proto {
// A declaration is enough here, because OnAnswered takes a pointer to the answer. Code that reads
// the answer's fields needs the full definition.
struct GS_SNIPERMODE_SHOT_ACK;
}

// SniperScreen looks up this window while it is open and hands it the outcome of a shot through
// the public methods. They return nothing except CheckReload, whose result goes back to the
// caller. The private On... methods take clicks and changed data, and the Show... methods below
// them put the state on the screen.
class GUI_Sniper final : public WindowDisplay {
public:
    struct RewardObj {
        Bound<SceneObject> slotObj{""}, pointRoot{"pointRoot"};
        Bound<Sprite> spr_item{"spr_item"};
        Bound<Label> lbl_Cnt{"lbl_Cnt"}, lbl_PointCnt{"lbl_PointCnt"};
    };
    struct ZoomData {
        std::string Scope;
    };
    // A row of the zoom scale. It prints the text exactly as given, so whoever fills the sheet
    // must format the zoom value first.
    class ZoomBlock final : public UISheetBlock<ZoomData> {
    public:
        static constexpr const char* OBJECTID = "Zomm_Block";
        Bound<Label> lbl_Scope{"lbl_Scope"};

    protected:
        void OnUpdatedBlock(const ZoomData& item) override { lbl_Scope->text = item.Scope; }
    };

    Bound<SceneObject> _OutRoot{"_OutRoot"}, _ZoomRoot{"_ZoomRoot"}, _InfoRoot{"_InfoRoot"};  // _ZoomRoot: zoomed in
    Bound<UIButtonEx> _btn_Close{"_btn_Close"}, _btn_ZoomIn{"_btn_ZoomIn"}, _btn_VisionMode{"_btn_VisionMode"};
    Bound<UIButtonEx> _btn_Reload{"_btn_Reload"}, _btn_Reload_Shop{"_btn_Reload_Shop"};
    Bound<UIButtonEx> _btn_RewardInfo{"_btn_RewardInfo"}, _btn_CaracterInfo{"_btn_CaracterInfo"};
    Bound<Sprite> _sprZoomIn{"_sprZoomIn"}, _sprZoomOut{"_sprZoomOut"};
    Bound<Sprite> _sprVisionOn{"_sprVisionOn"}, _sprVisionOff{"_sprVisionOff"};
    Bound<Label> _lbl_Bullet{"_lbl_Bullet"}, _lbl_BulletMaxcount{"_lbl_BulletMaxcount"};
    Bound<Label> _lbl_BulletBuyInfo{"_lbl_BulletBuyInfo"};
    Bound<Label> _lbl_Level{"_lbl_Level"}, _lbl_Exp{"_lbl_Exp"};
    Bound<ProgressBar> _pro_ExpBar{"_pro_ExpBar"};
    Bound<SceneObject> _ExpEffect_Root{"_ExpEffect_Root"};
    Bound<Label> _lbl_ExpEffect{"_ExpEffect_Root/_lbl_ExpEffect"};
    Bound<SceneObject> _scrollRoot{"_scrollRoot"};
    Bound<UISheet> _SheetScroll{"_scrollRoot/_SheetScroll"};
    Bound<SceneObject> _netStateIcon{"_netStateIcon"};
    Bound<Animator> _killMarkAnim{"_killMarkAnim"}, _ReloadAnim{"_ReloadAnim"}, _BulletAnim{"_BulletAnim"};
    Bound<Animator> _LevelUpAnim{"_LevelUpAnim"}, _ExpUpAnim{"_ExpUpAnim"};
    BoundGroup<RewardObj> rewardObj{"rewardObj"};
    BoundGroup<ModeHeroPanel> hero{"_goCaracterInfo"};
    Bound<SceneObject> _goComboRoot{"_goComboRoot"}, _goComboIcon{"_goComboIcon"};
    Bound<Label> _lbl_ComboCnt{"_goComboRoot/_lbl_ComboCnt"}, _lbl_ComboExp{"_goComboRoot/_lbl_ComboExp"};
    Bound<SceneObject> go_Tooltip_Pos{"go_Tooltip_Pos"}, go_GuildMemberNotice{"go_GuildMemberNotice"};
    Bound<SceneObject> go_HuntingNotice{"go_HuntingNotice"};
    Bound<Label> _lbl_HuntingNotice{"go_HuntingNotice/_lbl_HuntingNotice"};

    // SniperScreen::ShowHit calls either this or KillTarget for a hit, depending on isDead.
    void ShotTarget();  // hit, but still alive
    // For the last target this runs first and TargetAnnihilation follows at once, so the kill is
    // already recorded when the closing notice is requested.
    void KillTarget(const SniperHit& hit);
    // The kind is that of the unit just hit. GUI_Sniper_Annihilation needs a kind to find the icon
    // of the target's level.
    void TargetAnnihilation(std::int64_t kind);  // no target is left
    void ShotBullet();                           // the player has no bullets at all
    // SniperScreen::CheckReload passes this result on, and answers false itself when the window
    // isn't open.
    bool CheckReload();                          // true: it is being loaded, or is empty and bullets are offered
    void HuntingToSniperMode();                  // the player has shot an animal

    bool UseAnyKeyInput() const override { return true; }
    bool OnKeyDown(Key key) override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void OnClickClose();
    void OnClickZoom();
    void OnClickVision();
    void OnClickReload();
    void OnClickBulletShop();
    void OnClickRewardInfo();
    void OnClickCharacterInfo();
    void OnItems(const DATA_BASE_INFO_ITEM& changed);
    void OnResources(const DATA_BASE_INFO_RESOURCEPOINT& changed);
    void OnCombo(const DATA_BASE_INFO_SNIPERMODE& shot);
    void OnProgress();
    void OnNetwork(const REFRESH_NETWORK_STATE& state);
    // Both arguments are pointers, so test the one you need before reading through it.
    void OnAnswered(const proto::GS_SNIPERMODE_SHOT_ACK* answer, const IPACKET_ERROR* error);

    void ShowStage();
    void ShowBullets();
    void ShowLevel(bool animated);
    void ShowVision(bool isOn);
    void ShowGuide(bool shown);
    void PlayKillMark(const std::string& state);
    void ShowReward(std::string_view sprite, std::int64_t count, const std::string& points);
    Routine Zoom();
    // Static, so the routine works from its two arguments alone and holds no pointer to the
    // window. The same code can therefore serve different notice objects.
    static Routine ShowFor(Ref<SceneObject> notice, double time);

    // Each holds one notice, so assigning a new one replaces a notice that is still waiting.
    // Calling an empty std::function throws, so test it first, and empty it after use or the
    // notice would come again.
    std::function<void()> m_annihilated, m_guildNotice;  // notices that wait until the player zooms out
    ObjID m_killed;                                      // the killed target whose reward is still to come
    std::int64_t m_expPoint = 0;                         // of the last kill
    // m_points starts at -1 so that a first total of 0 still differs from it. With a start of 0, a
    // player without points would look unchanged.
    std::int64_t m_points = -1, m_level = 0, m_combo = 0;
    // Whole numbers, so a share of 0.356 can be kept as 35 or 36 but not exactly.
    int m_slider = 0;  // percent
    bool m_isHeadShot = false, m_isNear = false;
    // Separate handles let one routine be stopped or restarted without touching the others.
    RoutineHandle m_zoom, m_exp, m_member, m_hunting;
};

}  // namespace game
