// What the player has of each resource, in the title bar of a window.
#include "engine/Named.h"
#include "model/Holdings.h"
#include "model/player/NewMarkContainer.h"
#include "net/answer/INFO_NEWMARK.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {
namespace {

using PointType = ResourcePointTopMenuBar::PointType;
using Style = eWindowTitleMenuBarStyle;

class GUI_CountedWindow final : public WindowDisplay {};
const Named<GUI_CountedWindow> s_window;

struct ResourceCounters : GameFixture {
    ResourceCounters() { window = Open<GUI_CountedWindow>(); }
    GUI_WindowTitleMenuBar& OpenBar(Style style = Style::ResourcePointOnly) {
        return *Open<GUI_WindowTitleMenuBar>({.targetDisplay = window, .style = style});
    }
    static auto& Counter(const ResourcePointTopMenuBar& bar, const Sprite* icon) {
        for (auto& counter : bar.m_resourcePointGroups) {
            if (counter.m_sprIcon.get() == icon) return counter;
        }
        throw std::runtime_error("no such counter");
    }
    Ref<GUI_CountedWindow> window;
};

TEST_F(ResourceCounters, AreThoseOfTheBarsStyle) {
    struct Case {
        Style style;
        std::vector<PointType> shown;
    };
    const Case cases[] = {
        {Style::ResourcePointOnly, {PointType::Food, PointType::Oil, PointType::Iron, PointType::Gold, PointType::Gem}},
        {Style::GuildResourcePoint_Help,
         {PointType::Food, PointType::Oil, PointType::Iron, PointType::Gold, PointType::GuildCoin, PointType::Gem}},
        {Style::ShopResourcePointOnly, {PointType::Gold, PointType::Gem}},
        {Style::GoldOnly, {PointType::Gold}},
        {Style::PassPointOnly, {PointType::ChallengePassPoint}},
        {Style::Gacha, {PointType::GachaBasicTicket, PointType::GachaPremiumTicket, PointType::GachaGem}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.style));
        const auto& bar = OpenBar(c.style);
        std::vector<PointType> shown;
        for (int type = 0; type < static_cast<int>(PointType::MAX); ++type) {
            if (bar.CheckActiveStatusByType(static_cast<PointType>(type)))
                shown.push_back(static_cast<PointType>(type));
        }
        EXPECT_EQ(shown, c.shown);
    }
}

TEST_F(ResourceCounters, ShowWhatTheServerTellsAndPlayWhatHasChanged) {
    const auto& bar = OpenBar();
    const auto& food = Counter(bar, bar.GetAmountIcon(PointType::Food));
    const auto& gold = Counter(bar, bar.GetAmountIcon(PointType::Gold));
    game::Give(EnumResourcePoint::Food, 12'345);
    game::Give(EnumResourcePoint::Gold, 12'345);
    step();
    EXPECT_EQ(food.m_lblAmount->text, "12.3K");
    EXPECT_EQ(gold.m_lblAmount->text, "12,345");
    EXPECT_EQ(food.m_lblPlusValue->text, "+12.3K");
    EXPECT_EQ(food.m_Animator->state().name, "fx_ui_getresource_action");
    game::Give(EnumResourcePoint::Food, 345);
    step();
    EXPECT_EQ(food.m_lblPlusValue->text, "-12K");
    EXPECT_EQ(food.m_Animator->state().name, "fx_ui_getresource_fall");
    EXPECT_EQ(bar.GetAmountPoint(PointType::Food), 345);
    EXPECT_EQ(bar.GetAmountPoint(PointType::Dollar), -1) << "he has never got any";
}

}  // namespace
}  // namespace game
