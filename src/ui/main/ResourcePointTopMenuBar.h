// A bar with a counter for each of the player's resources. A tap on a counter leads to where the player gets more of
// it. Gains and losses play an animation there:
//     if (auto* bar = ResourcePointTopMenuBar::GetActiveResourceTopMenuBar()) bar->GetAmountIcon(PointType::Food)
#pragma once
#include <map>

#include "core/ObjID.h"
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/main/TopMenuBarBase.h"

namespace game {

// Which counters a window's title bar shows, and which background.
enum class eWindowTitleMenuBarStyle {
    None = -1,
    ResourcePointOnly,
    GuildResourcePoint_Help,
    ShopResourcePointOnly,
    BackGroundOnly,
    BackGround_Help,
    BackGround_Button,
    BackGround_Button_Help,
    RecommendShop,
    Market,
    GoldOnly,
    PassPointOnly,
    GlobalPvpMarket,
    S1SHOP,
    Gacha,
    Count
};

class ResourcePointTopMenuBar : public TopMenuBarBase {
public:
    enum class PointType {
        NonePoint,
        Food,
        Oil,
        Iron,
        Dollar,
        Gold,
        GuildCoin,
        Gem,
        ChallengePassPoint,
        GlobalPvpBattleCoin,
        Point_ItemType = 100,
        GachaBasicTicket,
        GachaPremiumTicket,
        GachaGem,
        MAX
    };
    struct ResourcePointGroup {  // a counter
        Bound<SceneObject> root{""};
        Bound<UIButtonEx> m_btnGotoShop{"m_btnGotoShop"};
        Bound<Label> m_lblAmount{"m_lblAmount"};
        Bound<ProgressBar> m_prgAmountGauge{"m_prgAmountGauge"};
        Bound<Sprite> m_sprIcon{"m_sprIcon"};
        Bound<Animator> m_Animator{"m_Animator"};
        Bound<Label> m_lblPlusValue{"m_lblPlusValue"};
    };
    static constexpr int kCounters = 12;  // one for each type
    BoundGroups<ResourcePointGroup> m_resourcePointGroups{"m_resourcePointGrid/group", kCounters};
    Bound<Button> m_BtnCoupon{"m_BtnCoupon"};
    Bound<SceneObject> m_goCouponNewmark{"m_BtnCoupon/m_goCouponNewmark"};

    static ResourcePointTopMenuBar* GetActiveResourceTopMenuBar();  // the open window's, or the main screen's, or null
    static PointType PointTypeOf(EnumResourcePoint points);         // NonePoint: no counter shows them
    static PointType PointTypeOf(const ObjID& content);

    void UpdateTitleMenuBar() override;
    void UpdateResourcePointGroupPosition();  // shows the counters that the bar's style has
    // These functions only know the counters that are shown.
    bool CheckActiveStatusByType(PointType type) const { return Counter(type) != nullptr; }
    std::int64_t GetAmountPoint(PointType type) const;  // what the player has; -1 without a counter
    Sprite* GetAmountIcon(PointType type) const;
    void CancleChangeAni(PointType type);

    // Plays a gain or a loss at its counter. While something still flies to a counter, only if `force` is set.
    void InvokeResourceChangeEvent(const std::map<EnumResourcePoint, std::int64_t>& diffAmount);
    void InvokeResourceChangeEvent(PointType type, std::int64_t plusValue, bool force = false);

protected:
    void BindTitleMenuBarControls() override;

    eWindowTitleMenuBarStyle m_style = eWindowTitleMenuBarStyle::None;
    Ref<GUIDisplayBase> m_targetWindow;  // the window that this bar belongs to
    Param m_ParamBase;                   // what m_targetWindow was opened with

private:
    ResourcePointGroup* Counter(PointType type) const;
    bool Shows(PointType type) const;
    void OnClickMenuBarPointResource(PointType type);
    void ClickMenuBarPointResource(PointType type);
    void LeaveTargetWindow();
};

}  // namespace game
