// A bar that also counts what the player has of each resource. So far only what its bars ask of the counters.
#pragma once
#include <map>

#include "core/EnumsFwd.h"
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
    Bound<Button> m_BtnCoupon{"m_BtnCoupon"};

    void UpdateTitleMenuBar() override;
    void UpdateResourcePointGroupPosition();
    bool CheckActiveStatusByType(PointType type) const;  // its counter is shown
    // Lets counters show what they gained or lost.
    void InvokeResourceChangeEvent(const std::map<EnumResourcePoint, std::int64_t>& diffAmount);
    void InvokeResourceChangeEvent(PointType type, std::int64_t plusValue, bool force = false);

protected:
    eWindowTitleMenuBarStyle m_style = eWindowTitleMenuBarStyle::None;
    Ref<GUIDisplayBase> m_targetWindow;  // whose bar this is; a counter that leads to a shop puts it into the history
    Param m_ParamBase;                   // what that was opened with
};

}  // namespace game
