// A bar that also counts what the player has of each resource. A tap on a counter leads to more of it, and what he gets
// or pays plays there:
//     if (auto* bar = ResourcePointTopMenuBar::GetActiveResourceTopMenuBar()) bar->GetAmountIcon(PointType::Food)
#pragma once
#include <map>

#include "core/ObjID.h"
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/main/TopMenuBarBase.h"

namespace game {

// Which counters a window's title bar shows, and what lies behind them.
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
    static constexpr int kCounters = 12;  // of each type one
    BoundGroups<ResourcePointGroup> m_resourcePointGroups{"m_resourcePointGrid/group", kCounters};
    Bound<Button> m_BtnCoupon{"m_BtnCoupon"};
    Bound<SceneObject> m_goCouponNewmark{"m_BtnCoupon/m_goCouponNewmark"};

    static ResourcePointTopMenuBar* GetActiveResourceTopMenuBar();  // a window's, else the main screen's, or null
    static PointType PointTypeOf(EnumResourcePoint points);         // NonePoint: nobody counts them
    static PointType PointTypeOf(const ObjID& content);

    void UpdateTitleMenuBar() override;
    void UpdateResourcePointGroupPosition();  // shows the counters that belong here
    // A counter that isn't shown is none for these.
    bool CheckActiveStatusByType(PointType type) const { return Counter(type) != nullptr; }
    std::int64_t GetAmountPoint(PointType type) const;  // what the player has; -1 without a counter
    Sprite* GetAmountIcon(PointType type) const;
    void CancleChangeAni(PointType type);

    // Lets counters show what they gained or lost; while something still flies there, only if it is forced.
    void InvokeResourceChangeEvent(const std::map<EnumResourcePoint, std::int64_t>& diffAmount);
    void InvokeResourceChangeEvent(PointType type, std::int64_t plusValue, bool force = false);

protected:
    void BindTitleMenuBarControls() override;

    eWindowTitleMenuBarStyle m_style = eWindowTitleMenuBarStyle::None;
    Ref<GUIDisplayBase> m_targetWindow;  // whose bar this is; a counter that leads to a shop puts it into the history
    Param m_ParamBase;                   // what that was opened with

private:
    ResourcePointGroup* Counter(PointType type) const;
    bool Shows(PointType type) const;
    void OnClickMenuBarPointResource(PointType type);
    void ClickMenuBarPointResource(PointType type);
    void LeaveTargetWindow();
};

}  // namespace game
