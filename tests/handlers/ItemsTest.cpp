/*
 * Feeds server answers about items, draws, heroes, the commander and adverts to their handlers and
 * checks what the account, the waiting jobs and the UI events hold afterwards. Receive turns a
 * message into bytes and calls the handler of its protocol; a refusal goes to that handler
 * directly, with a null message and an IPACKET_ERROR. A Heard object has to be in place before the
 * message whose event it is to catch. The containers behind User outlive a test, so tests set up
 * the state they compare with, such as a lock, a stock of 3 tickets or a freshly destroyed
 * account.
 */
#include <gtest/gtest.h>

#include "data/local/LocalData.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/HeroJobs.h"
#include "handlers/Heard.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroShow.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_GACHA.h"
#include "net/answer/GS_HERO.h"
#include "net/answer/GS_INVEN.h"
#include "story/cutscenes/CutSceneManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_RewardItemDirector.h"

namespace game {
namespace {

const ObjID kFood(EnumCategory::Resource, EnumResourcePoint::Food, 500), kSword(EnumCategory::Equipment, 1, 11),
    kShield(EnumCategory::Equipment, 2, 12), kItem(EnumCategory::Item, 3, 1);

// Equipment carries its level and whether it is worn as bytes inside Description. The level is 1
// here, which the test of another player's hero reads back from the decoded equipment.
static answer::INFO_ITEM Piece(const ObjID& id, bool installed = false) {
    return {.ItemID = id,
            .Count = 1,
            .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.LV = 1, .Installed = installed})};
}

// The reward list names equipment only by an EquipmentReward id, while the pieces themselves come
// in the item list. The window has to get those pieces instead, in the order of the item list and
// ahead of the other rewards: sword, shield, food. kItem goes into the stock but not into the
// window, since no reward names it.
TEST(ItemHandlers, ShowWhatAPackageBringsEquipmentFirst) {
    const Heard<UI_PACKAGE_OPEN> opened;
    // Sets the state of a player who still waits for the answer; otherwise the last two checks
    // could pass although the handler released nothing.
    User::HeroContainer().canRecruit = false;
    RuntimeData::LockInventoryPacket();
    Receive(answer::GS_INVEN_USE_PACKAGE_ACK{
        .Rewards = {kFood, ObjID(EnumCategory::EquipmentReward, 1, 2)},
        .Item = {Piece(kSword), {.ItemID = kItem, .Count = 4}, Piece(kShield)},
    });
    ASSERT_TRUE(opened.event);
    EXPECT_EQ(opened.event->rewards, (std::vector{kSword, kShield, kFood}));
    EXPECT_TRUE(User::EquipInventoryContainer().Contains(kShield));
    EXPECT_EQ(User::InventoryContainer().GetItemCount(kItem), 4);
    EXPECT_TRUE(User::HeroContainer().canRecruit);
    EXPECT_FALSE(RuntimeData::IsInventoryLocked());
}

struct Draws : GameFixture {};

TEST_F(Draws, ShowWhatTheyBringAlsoAfterTheirWindowHasClosed) {
    const ObjID bread(EnumCategory::Item, 5, 1);
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND  Type\n5     NORMAL");
    // bread is const, so ModValue1(3) yields a changed id for the reward, and the item list still
    // names the bread by its own id.
    Receive(answer::GS_GACHA_PLAY_ACK{.Rewards = {bread.ModValue1(3)}, .Item = {{.ItemID = bread, .Count = 3}}});
    step();
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>());
}

TEST(ItemHandlers, TellOfTheFirstPieceOfAHeroAsTheServerBringsIt) {
    User::DestroyInstance();
    SubSequentJobManager::Reset();
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND  Type\n30    PIECE\n31    PIECE");
    // Counts the jobs without taking them out, so the numbers below are running totals: 0 after
    // the package, 1 after the first piece of kind 31, and still 1 after the second.
    const auto told = [] { return SubSequentJobManager::AllWaiting<SubSequentJob_GetHeroPiece>().size(); };
    const auto piece = [](int kind, int count) {
        return answer::INFO_ITEM{.ItemID = ObjID(EnumCategory::Item, kind, kind), .Count = count};
    };
    Receive(answer::GS_INVEN_USE_PACKAGE_ACK{.Item = {piece(30, 1)}});
    EXPECT_EQ(told(), 0U) << "he has seen it come out of its box";
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {piece(31, 1)}});
    EXPECT_EQ(told(), 1U);
    // The server sends totals, so 2 means one more piece of a kind that is already held, and no
    // second job may be queued.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {piece(31, 2)}});
    EXPECT_EQ(told(), 1U);
    SubSequentJobManager::Reset();
    User::DestroyInstance();
}

// Otherwise the player could use nothing for a while, and would be told of no further heroes.
TEST(ItemHandlers, LetHimGoOnAfterARefusal) {
    // Set once before the loop and checked after it, so at least one of the two refusals has to
    // clear it.
    CutSceneManager::bWillCutscene = true;
    const IPACKET_ERROR refusal{.code = static_cast<std::int32_t>(proto::Error::E_FAILED)};
    for (const auto protocol : {answer::GS_INVEN_USE_PACKAGE_ACK::kProtocol, answer::GS_GACHA_PLAY_ACK::kProtocol}) {
        User::HeroContainer().canRecruit = false;
        RuntimeData::LockInventoryPacket();
        // Receive can't be used here because it always passes a null error. With a refusal it is
        // the message that is null, so a handler must look at the error before it reads the
        // message.
        OnRecvHandle::Find(protocol)(nullptr, &refusal);
        EXPECT_TRUE(User::HeroContainer().canRecruit);
        EXPECT_FALSE(RuntimeData::IsInventoryLocked());
    }
    EXPECT_FALSE(CutSceneManager::bWillCutscene);
    User::HeroContainer().HeroLevelUpLockOn();
    OnRecvHandle::Find(answer::GS_HERO_GROWUP_ACK::kProtocol)(nullptr, &refusal);
    EXPECT_FALSE(User::HeroContainer().IsHeroLevelUpLock());
}

TEST(HeroHandlers, StoreWhatAHeroHasBecome) {
    const ObjID hero(EnumCategory::Hero, 1, 5);
    // The same hero comes twice, so the second round shows that a stored hero takes the new level,
    // 4, instead of keeping 3.
    for (const int level : {3, 4}) {
        Receive(answer::GS_HERO_GROWUP_ACK{.Hero = {{.HeroID = hero, .LV = level}}});
        ASSERT_TRUE(User::HeroContainer().GetData(hero));
        EXPECT_EQ(User::HeroContainer().GetData(hero)->Level, level);
    }
}

TEST(ItemHandlers, CountTheTicketsThatWereBought) {
    // Fixes the stock at 3 tickets, whatever earlier tests left of the same item.
    Receive(answer::GS_INVEN_REFRESH_LIMITTIME_ITEM_ACK{.Item = {{.ItemID = kItem, .Count = 3}}});
    const Heard<UI_GACHA_UPDATE> bought;
    const ObjID other(EnumCategory::Item, 4, 1);
    // Count is the new total, so the handler must compare it with the stock before it overwrites
    // that: 13 - 3 = 10 bought. The other item gains nothing and is missing from the event.
    Receive(answer::GS_GACHA_TICKET_PURCHASE_ACK{.Item = {{.ItemID = kItem, .Count = 13}, {.ItemID = other}}});
    ASSERT_TRUE(bought.event);
    EXPECT_EQ(bought.event->PurchaseItemList, (std::map<ObjID, std::int64_t>{{kItem, 10}}));
}

TEST(CommanderHandlers, ForgetWhatIsSoldAndNameWhatIsAwakened) {
    Receive(answer::GS_COMMANDER_INVEN_EQUIP_ACK{.Equipments = {{.ItemID = kSword, .LV = 1, .Installed = 1}}});
    EXPECT_TRUE(User::EquipmentSlotContainer().Contains(kSword));
    const Heard<UI_EQUIPMENT_AWAKENUPGRADE> awakened;
    Receive(answer::GS_COMMANDER_EQUIP_AWAKEN_ACK{.AwakenSucceed = true, .Equipments = {Piece(kSword, true)}});
    ASSERT_TRUE(awakened.event);
    EXPECT_EQ(awakened.event->equipmentObjID, kSword);
    // A sale names the piece by its id alone, and that must be enough to remove it from the slots
    // as well as from the inventory.
    Receive(answer::GS_INVEN_SELL_EQUIP_ACK{.Item = {{.ItemID = kSword}}});
    EXPECT_FALSE(User::EquipmentSlotContainer().Contains(kSword));
    EXPECT_FALSE(User::EquipInventoryContainer().Contains(kSword));
}

TEST(CommanderHandlers, StoreWhatIsLearnedInItsSlot) {
    auto& presets = User::CommanderPresetContainer();
    // Starts from preset 1, while the skill is then learned in slot 2. Slot 1 must stay at level
    // 0, and GetLevel without a slot has to give 2, so it no longer reads slot 1.
    Receive(answer::GS_COMMANDER_MODIFY_SHAPE_ACK{.CurrPreset = 1});
    const Heard<DATA_BASE_INFO_COMMANDER_PRESET> learned;
    const ObjID points(EnumCategory::Resource, EnumResourcePoint::CommanderGrowthAttribute, 7);
    Receive(answer::GS_COMMANDER_PRESET_LEARN_ACK{
        .SlotNumb = 2, .ConsumePoint = {points}, .Learned = {{.KIND = 5, .LV = 2}}});
    EXPECT_EQ(presets.GetLevel(1, 5), 0);
    EXPECT_EQ(presets.GetLevel(5), 2);
    EXPECT_EQ(learned.event->curLearnLV, 2);
    Receive(answer::GS_COMMANDER_PRESET_INITIALIZE_ACK{.SlotNumb = 2});
    EXPECT_EQ(presets.GetLevel(5), 0);
    EXPECT_EQ(presets.GetSlotConsumePoint(2, EnumResourcePoint::CommanderGrowthAttribute), 0);
}

TEST(HeroHandlers, ShowAnybodysHeroWithWhatHeWears) {
    const Heard<HERO_INFO_ACK_COMPLETE> shown;
    // The level of the equipment has to be decoded from its description, and the empty id among
    // the skill enhances has to be dropped, which leaves just kFood.
    Receive(answer::GS_HERO_INFO_ACK{
        .HeroShow = answer::INFO_HERO_SHOW{.LV = 9, .Equipments = {Piece(kSword)}, .SkillEnhances = {ObjID(), kFood}}});
    ASSERT_TRUE(shown.event);
    const HeroShowObj& hero = *shown.event->pHeroShowObj;
    EXPECT_EQ(hero.Level, 9);
    ASSERT_EQ(hero.Equipments.size(), 1u);
    EXPECT_EQ(hero.Equipments[0].Level, 1);
    EXPECT_EQ(hero.SkillEnhances, std::vector{kFood});
}

// The buttons that start an advert are disabled while one is on its way.
TEST(AdvertHandlers, ReleaseTheButtonsOnceItIsOver) {
    // Never set back, so the checks compare running totals: 1 after the completed advert, 2 after
    // the refusal, and still 2 after the mission's reward.
    int released = 0;
    const auto listen = [&](std::string_view, const EventParam&) { ++released; };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE});
    const auto complete = static_cast<std::int32_t>(EnumAdCommand::Complete);
    Receive(answer::GS_ADVERTISE_ACCEL_REWARD_ACK{.Command = complete});
    EXPECT_EQ(released, 1);
    const IPACKET_ERROR refusal{.code = static_cast<std::int32_t>(proto::Error::E_FAILED)};
    OnRecvHandle::Find(answer::GS_ADVERTISE_MISSION_REWARD_ACK::kProtocol)(nullptr, &refusal);
    EXPECT_EQ(released, 2);
    const Heard<UI_MISSION_REWARD_RECEIVE> rewarded;
    // The mission travels as a content id made of its category and kind 12; the event has to carry
    // the bare kind.
    Receive(answer::GS_ADVERTISE_MISSION_REWARD_ACK{
        .Command = complete, .MissionID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Mission, 12))});
    ASSERT_TRUE(rewarded.event);
    EXPECT_EQ(rewarded.event->KIND, 12);
    EXPECT_EQ(released, 2) << "the mission's window does it";
}

struct AdvertsOfAPlayer : GameFixture {};

TEST_F(AdvertsOfAPlayer, GoOnAfterALoginUnlessThePlayerQuitBeforeTheyBegan) {
    const struct {
        const char* name;
        EnumAdCommand command;
        bool isRelogin;
        int asked;
    } cases[] = {
        {"its reward wasn't confirmed", EnumAdCommand::Complete, false, 1},
        {"the connection was lost before it began", EnumAdCommand::Start, true, 1},
        {"he quit before it began", EnumAdCommand::Start, false, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Stores an advert as an earlier session would have left it. The login then decides by its
        // command, and for Start also by IsRelogin, whether to ask for the reward again.
        LocalData::SetAdInfo(static_cast<int>(c.command), static_cast<int>(EnumAdvertiseType::DailyReward), 1, 0, 0);
        RuntimeData::IsRelogin = c.isRelogin;
        Receive(answer::GS_BASE_GAMESTART_ACK{.ServerStartTime = LocalData::ServerStartTime.Value()});
        // The expected 1, 1 and 0 belong to each login alone and aren't added up.
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_ADVERTISE_REWARD_REQ), c.asked);
    }
    LocalData::InitAdInfo();
}

}  // namespace
}  // namespace game
