/*
 * Checks what the container of resource points tells its listeners and how it answers questions
 * about amounts and days. Receive packs amounts into an asset notice and upserts them; the
 * container then sends an event, which OnChanged copies into last for the tests to compare. Only
 * the latest event is kept, so each step is checked before the next.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_BASE.h"

namespace game {
namespace {

using enum EnumResourcePoint;

struct ResourcePoints : testing::Test {
    ResourcePoints() {
        auto& hub = GameEventHandler::Instance();
        hub.Dispatcher().AttachListener({this, &ResourcePoints::OnChanged}, eEventPriority::Normal,
                                        {DATA_BASE_INFO_RESOURCEPOINT::ID});
    }
    void OnChanged(std::string_view, const EventParam& param) { last = *param.As<DATA_BASE_INFO_RESOURCEPOINT>(); }
    void Receive(std::vector<std::pair<EnumResourcePoint, std::int64_t>> amounts) {
        answer::GS_BASE_ASSET_UPDATE_NFY message;
        for (const auto& [kind, value] : amounts) {
            message.Assets.push_back({.KIND = static_cast<std::int64_t>(kind), .Value = value});
        }
        const auto bytes = ToBytes(message);
        resources->Upsert(static_cast<const proto::GS_BASE_ASSET_UPDATE_NFY*>(Root(bytes))->Assets());
    }

    Ptr<ResourcePointContainer> resources = ResourcePointContainer::New();
    DATA_BASE_INFO_RESOURCEPOINT last;
};

TEST_F(ResourcePoints, TellHowEachOneChanged) {
    using Changes = std::map<EnumResourcePoint, std::int64_t>;
    Receive({{Food, 100}, {Oil, 7}});
    EXPECT_EQ(last.m_diffamount, (Changes{{Food, 100}, {Oil, 7}}));
    EXPECT_FALSE(last.m_TargetPrev.IsExistData);

    Receive({{Food, 150}});
    // Oil wasn't in this message but is still listed, as it is held: Food 150 - 100 = 50, Oil 7 -
    // 7 = 0.
    EXPECT_EQ(last.m_diffamount, (Changes{{Food, 50}, {Oil, 0}}));
    EXPECT_TRUE(last.m_TargetPrev.IsExistData);
    EXPECT_EQ(last.m_TargetCurr.id, ResourcePointContainer::ExportObjID(Food));

    // The amount stays at 150, so the unlocked flag is what tells the two states in the event
    // apart.
    const auto bytes = ToBytes(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Assets = {{.KIND = static_cast<std::int64_t>(Food), .Value = 150, .CurrUnlocked = true}}});
    resources->Upsert(static_cast<const proto::GS_BASE_ASSET_UPDATE_NFY*>(Root(bytes))->Assets());
    EXPECT_FALSE(last.m_TargetPrev.CurrUnlocked);
    EXPECT_TRUE(last.m_TargetCurr.CurrUnlocked);

    resources->Remove(ResourcePointContainer::ExportObjID(Food));
    // Removal counts as a fall to nothing, 0 - 150.
    EXPECT_EQ(last.m_diffamount, (Changes{{Food, -150}, {Oil, 0}}));
    EXPECT_FALSE(last.m_TargetCurr.IsExistData);

    // Emptied first, so that a difference still empty afterwards shows that the reset was not
    // announced.
    last = {};
    resources->ResetEventPoint(Oil);
    EXPECT_EQ(resources->GetAmount(Oil), 0);
    EXPECT_TRUE(last.m_diffamount.empty());
}

TEST_F(ResourcePoints, AreEnoughOrNot) {
    Receive({{Gold, 10}});
    EXPECT_TRUE(resources->IsEnough(Gold, 10));
    EXPECT_FALSE(resources->IsEnough(Gold, 11));
    EXPECT_TRUE(resources->IsEnough(Iron, 0));
    // A negative price is refused, though 10 is more than -1.
    EXPECT_FALSE(resources->IsEnough(Gold, -1));
}

TEST_F(ResourcePoints, RememberWhenTheServerCountedTheDaysItems) {
    EXPECT_FALSE(resources->IsOfEarlierDay(ItemBuffShield));
    RealTimer::Instance().Set(RealTimer::Now() + 24h);
    // Of the two shields only this one arrives on the new day; the scout shield keeps the day
    // before and so becomes outdated.
    Receive({{Food, 1}, {ItemBuffShield, 2}});
    EXPECT_FALSE(resources->IsOfEarlierDay(ItemBuffShield));
    EXPECT_TRUE(resources->IsOfEarlierDay(ItemBuffScoutShield));
    EXPECT_FALSE(resources->IsOfEarlierDay(Food)) << "which isn't counted by the day";
}

}  // namespace
}  // namespace game
