// Squads leave: from a tap on the field's monster to the request that sends them.
#include "core/events/GameEventHandler.h"
#include "data/shown/FontColor.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "events/PlayEvents.h"
#include "model/Holdings.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/UserBaseData.h"
#include "model/troops/SquadContainer.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SQUAD.h"
#include "net/answer/INFO_CUSTOMIZING.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_FORGOTTENLAB.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/INFO_CUSTOMIZING.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_FORGOTTENLAB.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/messages/ToastMessage.h"
#include "ui/troops/GUI_OfficerSelectionPopup.h"
#include "ui/troops/GUI_RallyWaitTimePopup.h"
#include "ui/troops/GUI_SkinTroopsPopup.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"
#include "ui/troops/GUI_SquadPresetPopup.h"
#include "ui/troops/OpenDeparture.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldOrders.h"

namespace game {
namespace {

using Window = GUI_SquadDepartureWindow;
constexpr std::uint64_t kRecruit = ObjID::MakeContentID(EnumCategory::Soldier, 1);

// Sets up a base, a monster and two squads of 20 recruits at home. A test opens the departure
// window, either by a field order or directly with Open, acts with Tap and Go, and then reads
// Deck, the toast or the requests that reached the test's server. Some tests hold the server's
// answers back with a fault and give them themselves through Answer or Refuse, to look at the
// state in between.
struct SquadsLeaving : GameFixture {
    // The test's server knows these ids.
    const ObjID base = ObjID(EnumCategory::IsleUser, 1, 7), monster = ObjID(EnumCategory::Monster, 1, 1);

    SquadsLeaving() {
        LetServerAnswer();
        // A recruit costs 5 and each hero below has 100 to spend, which gives the 20 recruits that
        // Led uses by default.
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier Properties\n1 1 (CC.2034:BASE:5)\n");
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Properties
            1     1   (CP.2034:BASE:100)
            1     3   (CP.2034:BASE:100)
            2     1   (CP.2034:BASE:100)
            2     2   (CP.2034:BASE:100)
            3     1   (CP.2034:BASE:100)
            [DEFAULT]
            KIND  UnitType  Name
            1     Soldier   Ann
            2     Soldier   Bob
            3     Soldier   Cay)");
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            SQUAD_UNIT_SLOT_LIMIT          2
            BATTLE_SQUAD_LIMIT_MAX         3
            BATTLE_NONEPVP_SQUAD_SLOT_MAX  5
            BATTLE_PVP_SQUAD_SLOT_MAX      4)");
        LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Name\n1 1 Bear\n");
        // Port has two places and demands hero 2, so squad 1 alone is refused there.
        LoadSample<COMMON_DISTRICT_INFO>("[DISTRICTBATTLE]\nKIND Name SlotCount RequireHero\n3 Port 2 (Hero.2)\n");
        LoadSample<COMMON_FORGOTTENLABORATORY_INFO>("[TABLE]\nKIND FloorNum\n5 1\n");
        // No march may be left over, for a squad that is under way can't be chosen.
        Field::FieldTaskContainer().Clear();
        // The player's id must be set before the base is described, because the base's owner is
        // read from it.
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        User::Instance().IsleObjID = base;
        Describe({.GameObjID = base, .OwnerID = User::ObjID(), .Pos_X = 120, .Pos_Y = 80});
        // The monster lies 4 cells across and 3 down from the base. The root of 16 + 9 is 5, which
        // the popup shows as 5km.
        Describe({.GameObjID = monster,
                  .Pos_X = 124,
                  .Pos_Y = 83,
                  .Description = answer::INFO_GAMEOBJECT_DESC_MONSTER{.LV = 2}});
        Own(2);
    }
    // Turns the record into bytes and reads it back as the nested message the container takes. The
    // message is only a view, so the bytes have to live until Upsert returns.
    static void Describe(const answer::INFO_GAMEOBJECT& record) {
        const auto bytes = ToBytes(record);
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
    static ObjID Squad(int hero) { return ObjID(EnumCategory::Squad, 0, hero); }
    // A hero leads 20 recruits at most, and here by default.
    answer::INFO_SQUAD Led(int hero, int recruits = 20, EnumHeroState state = {}) const {
        // Hero, squad and SquadID share one number. Without recruits the list of units is empty,
        // rather than holding an entry with a count of 0. HostID puts the squad at the base; a
        // test that wants it elsewhere changes that field.
        return {.GameObjID = Squad(hero),
                .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, hero),
                            .LV = 1,
                            .OperationState = static_cast<int>(state),
                            .SquadID = hero}},
                .Units = recruits ? std::vector<answer::INFO_UNIT>{{.ContentID = static_cast<std::int64_t>(kRecruit),
                                                                    .Count = recruits}}
                                  : std::vector<answer::INFO_UNIT>(),
                .HostID = base};
    }
    // Sends squads 1 to heroes, each with 20 recruits, and names no reserve. Tests that need spare
    // units send their own update.
    void Own(int heroes) {
        std::vector<answer::INFO_SQUAD> squads;
        for (int i = 1; i <= heroes; ++i) squads.push_back(Led(i));
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = squads});
    }
    // Writes one character for each place: the hero's kind, x for a locked place or - for an empty
    // one. Two heroes, then three locked places, read 12xxx. Kinds must stay below 10, or the
    // tests that compare the first two characters would look at the wrong places.
    std::string Deck() const {  // the heroes in the deck
        std::string deck;
        for (const auto* place : Opened<Window>()->sheet_Deck->GetAllItemDatas<Window::DeckPlace>()) {
            deck += place->hero ? std::to_string(place->hero->Kind()) : place->isLocked ? "x" : "-";
        }
        return deck;
    }
    // Places count from 0. Whatever is neither kFill nor kEdit clicks the place itself, which is
    // how kRemove takes a hero out. The step lets the window act on the click before the test
    // reads the deck.
    void Tap(int place, int what) {
        const auto& block = *Opened<Window>()->sheet_Deck->GetSheetBlockHandler<Window::DeckBlock>(place);
        (what == Window::DeckBlock::kFill   ? block.m_btnSquadEmptyOrLock
         : what == Window::DeckBlock::kEdit ? block.m_btnSquadEdit
                                            : block.m_btnSlot)
            ->click();
        step();
    }
    // Clicks whichever button the window currently shows, since its title and price depend on the
    // departure.
    void Go() {
        Opened<Window>()->button.Current()->click();
        step();
    }
    int CountDepartures() { return CountAsked(ePACKET_ID::GS_FIELD_TASK_CREATE_REQ); }
    // An ordinary attack on the monster. Tests copy it and change the rally or the target to get
    // the other kinds of march.
    FieldDeparture March() const { return {.startID = base, .targetID = monster, .kind = EnumFieldTaskKind::Move}; }
};

TEST_F(SquadsLeaving, BeginWithATapOnAMonster) {
    FieldOrders::Give(eWorldObjectOrder::FieldAttack, monster);
    step();
    const auto popup = Opened<GUI_BattleInfoPopup3>();
    EXPECT_EQ(popup->listStartPosUI[0].lblDistance->text + " " + popup->listStartPosUI[0].lblHeroCount->text, "5km 2");
    popup->btnGoAttack->click();
    step();
    // The popup may be destroyed by now, in which case the reference is false, so it is tested
    // before it is used.
    EXPECT_FALSE(popup && popup->IsOpened());
    EXPECT_EQ(Deck().substr(0, 2), "12") << "all who can go";
    Go();
    const auto& asked = *Asked<proto::GS_FIELD_TASK_CREATE_REQ>();
    EXPECT_EQ(ObjID(asked.BaseCampID()), base);
    EXPECT_EQ(ObjID(asked.TargetObjID()), monster);
    EXPECT_EQ(asked.Squads().size(), 2u);
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
    const auto& marches = Field::FieldTaskContainer();
    // The march exists only once the server has answered. The wait is asserted because the next
    // line takes the first element.
    ASSERT_TRUE(Until([&] { return !marches.GetMyData().empty(); }));
    EXPECT_EQ(marches.GetMyData()[0]->DefenderID, monster);
    EXPECT_TRUE(User::SquadContainer().IsUsingSquad(Squad(1)));
}

TEST_F(SquadsLeaving, LearnThatTheirTargetIsGone) {
    FieldOrders::Give(eWorldObjectOrder::FieldAttack, monster);
    step();
    const auto popup = Opened<GUI_BattleInfoPopup3>();
    // The monster vanishes while the popup is open. The popup must still show the distance after a
    // refresh, and only the tap on attack reports the loss.
    Field::FieldObjectContainer().Remove(monster);
    scene->RefreshAll();  // as after a login
    step();
    EXPECT_EQ(popup->listStartPosUI[0].lblDistance->text, "5km");
    popup->btnGoAttack->click();
    EXPECT_EQ(Toast(), "E_FIELD_OBJECT_NOT_FOUND");
}

TEST_F(SquadsLeaving, AreCountedAndChosenAsTheyComeHome) {
    // Gives both squads the same state and leaves their units as they are, so that only the state
    // decides who can go.
    const auto become = [&](EnumHeroState state) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {Led(1, 20, state), Led(2, 20, state)}});
        step();
    };
    // The popup is opened while both heroes are wounded and so starts at 0. It has to follow each
    // update while it stays open.
    become(EnumHeroState::Wounded);
    FieldOrders::Give(eWorldObjectOrder::FieldAttack, monster);
    step();
    const auto popup = Opened<GUI_BattleInfoPopup3>();
    const Label& heroes = *popup->listStartPosUI[0].lblHeroCount;
    EXPECT_EQ(heroes.text, "0");
    become(EnumHeroState::Usual);
    EXPECT_EQ(heroes.text, "2");
    become(EnumHeroState::Wounded);
    EXPECT_TRUE(tap(*popup->btnGoAttack));
    step();
    EXPECT_EQ(Deck().substr(0, 2), "--");
    // The deck was empty only because nobody could go, so the window fills it as soon as the
    // heroes are well.
    become(EnumHeroState::Usual);
    EXPECT_EQ(Deck().substr(0, 2), "12");
    // From here on the empty deck is the player's own doing, and the same update that filled it
    // before must leave it alone.
    Tap(1, Window::DeckBlock::kRemove);
    Tap(0, Window::DeckBlock::kRemove);
    become(EnumHeroState::Usual);
    EXPECT_EQ(Deck().substr(0, 2), "--") << "he has sent them away himself";

    scene->CloseDisplay<Window>();
    become(EnumHeroState::Wounded);
    Open<Window>({.departure = March()});
    step();
    // With the list of heroes open, an update must not fill the place that the player is choosing
    // for.
    Tap(0, Window::DeckBlock::kFill);
    ASSERT_TRUE(Opened<GUI_OfficerSelectionPopup>());
    become(EnumHeroState::Usual);
    EXPECT_EQ(Deck().substr(0, 2), "--") << "he is choosing somebody";
}

TEST_F(SquadsLeaving, LookAtTheirTargetMeanwhile) {
    GameCameraController::TurnOnCamera<CamComponent_Seamless>();
    // Rounds the camera's target to whole cells and leaves out the height, so small errors in the
    // floats don't matter.
    const auto view = [] {
        const Vec3 place = GameCameraController::GetTargetPos();
        return std::pair(std::lround(place.x), std::lround(place.z));
    };
    GameCameraController::SetTargetPos({120, 0, 80});
    const auto before = view();
    Open<Window>({.departure = March()});
    EXPECT_EQ(view(), std::pair(125L, 84L)) << "its middle lies beside its cell";
    // Closing the window has to bring the camera back to where it stood before, here the base's
    // cell.
    scene->CloseDisplay<Window>();
    step();
    EXPECT_EQ(view(), before);
}

TEST_F(SquadsLeaving, SendWhatEachOfThemNeeds) {
    const struct {
        const char* name;
        SquadDeparture departure;
        const char* button;
        const char* deck;
        ePACKET_ID asked;
        // Whether the window is gone at the end of the case. The outpost and the laboratory keep
        // it open at that point.
        bool closes;
    } cases[] = {
        {"attack", March(), "COMMON_UI_FIELD_RESOURCE_BUTTON_ATTACK", "12", ePACKET_ID::GS_FIELD_TASK_CREATE_REQ, true},
        {"outpost", OutpostDeparture{.cell = {3, 4}, .name = "Fort", .startID = base}, "COMMON_UI_BUTTON_BUILD", "12",
         ePACKET_ID::GS_FIELD_CREATE_OUTPOST_REQ, false},
        {"laboratory", ForgottenLabDeparture{5}, "COMMON_UI_FIELD_RESOURCE_BUTTON_ATTACK", "12",
         ePACKET_ID::GS_FORGOTTENLAB_BATTLE_START_REQ, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The case before has sent both squads away. Without its marches, and with the squads
        // received anew, they can be chosen again.
        Field::FieldTaskContainer().Clear();
        Own(2);
        Open<Window>({.departure = c.departure});
        EXPECT_EQ(Deck().substr(0, 2), c.deck);
        EXPECT_EQ(Opened<Window>()->button.Current()->GetTitleText(), c.button);
        // Throws away what opening the window has sent, so that only requests made by the taps are
        // counted.
        server.TakeRequests();
        Go();
        // The window is still open here if it waits for an answer. The second tap falls into that
        // wait and must not send the request again.
        if (scene->IsDisplayOpened<Window>()) Go();  // a second tap sends nothing
        int asked = 0;
        Until([&] {
            // TakeRequests hands each request over once, so the count has to be carried on from
            // one call to the next.
            for (const auto& request : server.TakeRequests()) asked += request.protocol == c.asked;
            return asked > 0;
        });
        // The wait above ends at the first match. The ping and one more step give a second request
        // the chance to show up before the final count.
        SendHandle::SendGS_USER_PING_REQ();
        step();
        for (const auto& request : server.TakeRequests()) asked += request.protocol == c.asked;
        EXPECT_EQ(asked, 1);
        EXPECT_EQ(scene->IsDisplayOpened<Window>(), !c.closes);
        scene->CloseDisplay<Window>();
        step();
    }
}

TEST_F(SquadsLeaving, TellWhyTheyCannotGo) {
    const struct {
        const char* name;
        SquadDeparture departure;
        // The line-up the window opens with. Where it is empty, a march chooses its squads itself,
        // but the district's deck stays empty, which is what the case of nobody relies on.
        std::vector<ObjID> squads;
        answer::INFO_SQUAD first;  // what becomes of the first squad while the player chooses
        const char* toast;
    } cases[] = {
        {"nobody", DistrictDeparture{3}, {}, Led(1), "COMMON_SYSTEM_MESSAGE_SQUAD_UNIT_ERROR"},
        {"a hero is missing", DistrictDeparture{3}, {Squad(1)}, Led(1), "COMMON_SYSTEM_MESSAGE_BATTLE_NEED_HERO"},
        {"no units", March(), {Squad(1)}, Led(1, 0), "COMMON_SYSTEM_MESSAGE_SQUAD_UNIT_ERROR"},
        {"wounded", March(), {}, Led(1, 20, EnumHeroState::Wounded), "COMMON_SYSTEM_MESSAGE_SQUADEDIT_ERROR_2"},
        {"a captive", March(), {}, Led(1, 20, EnumHeroState::Imprisoned), "COMMON_SYSTEM_MESSAGE_SQUADEDIT_ERROR_3"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Toasts of the case before would otherwise be read as this one's.
        ToastMessage::RemoveAll();
        Own(2);
        Open<Window>({.departure = c.departure, .squads = c.squads});
        // The change comes after the window has put squad 1 into the deck. The refusal therefore
        // has to come from a check at the tap and not from the choice made on opening.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {c.first}});
        Go();
        EXPECT_EQ(Toast(), c.toast);
        EXPECT_EQ(CountDepartures(), 0);
        // A refusal leaves the window open, so that the player can change the line-up.
        EXPECT_TRUE(scene->IsDisplayOpened<Window>());
        scene->CloseDisplay<Window>();
        step();
    }
}

TEST_F(SquadsLeaving, AskWhatElseThePlayerShouldKnow) {
    const ObjID other(EnumCategory::IsleUser, 1, 8);
    Describe({.GameObjID = other, .OwnerID = ObjID(EnumCategory::User, 0, 8), .Pos_X = 130, .Pos_Y = 80});
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        SQUAD_UNIT_SLOT_LIMIT          2
        BATTLE_SQUAD_LIMIT_MAX         3
        BATTLE_NONEPVP_SQUAD_SLOT_MAX  5
        BATTLE_PVP_SQUAD_SLOT_MAX      4
        PVP_BASE_USE_POINT             3
        PVP_PENALTY_LOW_LEVEL_1        9
        PVP_PENALTY_LOW_LEVEL_2        9)");
    // The attack costs 8 and the player gets 7 below, one too few.
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Consumptions Name\n1 1 (Resource.11:8) Bear\n");
    Give(EnumResourcePoint::CommanderHaviorPoint, 7);
    Open<Window>({.departure = March()});
    Go();
    EXPECT_TRUE(LedTo("GUI_VigorLackPopup")) << "he is too tired";
    scene->CloseDisplay("GUI_VigorLackPopup");
    scene->CloseDisplay<Window>();

    const struct {
        SquadDeparture departure;
        // The first case has exactly the three it needs, so that only the question about the rally
        // comes up. The second is one short and is asked about that instead.
        int sacks;  // how many the player has; an attack on a player takes three
        const char* question;
        ePACKET_ID asked;
    } cases[] = {
        {RallyDeparture{.rallyID = ObjID(EnumCategory::FieldTask, 2, 5),
                        .startID = base,
                        .kind = EnumFieldTaskKind::Move,
                        .meetingID = other,
                        .targetID = other,
                        .endTime = 1},
         3, "COMMON_UI_WARNING_RALLY_DESC", ePACKET_ID::GS_FIELD_TASK_RALLY_JOIN_REQ},
        {FieldDeparture{
             .startID = base, .targetID = other, .kind = EnumFieldTaskKind::Move, .targetCell = FieldCell{130, 80}},
         2, "E_FIELD_TASK_NOT_ENOUGH_PVPPOINT", ePACKET_ID::GS_FIELD_TASK_CREATE_REQ},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.question);
        Give(EnumResourcePoint::CommanderPointSack, c.sacks);
        Open<Window>({.departure = c.departure});
        // First the player says no: nothing may be sent and the window must stay, because the
        // second round taps the same button. Then he says yes, and exactly one request goes out.
        for (const bool goes : {false, true}) {
            Go();
            EXPECT_EQ(Box(), c.question);
            Press(goes ? "UI_COMMON_CONFIRM_YES" : "UI_COMMON_CONFIRM_NO");
            step(), step();
            EXPECT_EQ(CountAsked(c.asked), goes);
        }
        scene->CloseDisplay<Window>();
        step();
    }
}

TEST_F(SquadsLeaving, TellWhatTheWayCosts) {
    engine::setAssetsFolder(oldAssets);  // this folder has the colours
    const ObjID other(EnumCategory::IsleUser, 1, 8);
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        BATTLE_SQUAD_LIMIT_MAX         3
        BATTLE_NONEPVP_SQUAD_SLOT_MAX  5
        BATTLE_PVP_SQUAD_SLOT_MAX      4
        PVP_BASE_USE_POINT             3
        PVP_PENALTY_USE_POINT_1        6
        PVP_PENALTY_LOW_LEVEL_2        9
        PVP_PENALTY_MAX_TARGET_LEVEL   9)");
    // Leading a rally takes the lower price of 5 from ConsumptionsJoin, in place of the usual 8.
    LoadSample<COMMON_MONSTER_INFO>(
        "[TABLE]\nKIND Type Consumptions ConsumptionsJoin Name\n1 1 (Resource.11:8) (Resource.11:5) Bear\n");
    LoadSample<COMMON_FORGOTTENLABORATORY_INFO>("[TABLE]\nKIND Consumptions\n5 (Resource.11:7)\n");
    // The table asks 7 for this stage. With this record of it, the last case expects it to cost
    // nothing, even for a player who holds 0.
    const auto stage = ToBytes(answer::INFO_FORGOTTENLAB{.KIND = 5, .ClearGrade = 1});
    User::ForgottenLabContainer().Upsert(*static_cast<const proto::INFO_FORGOTTENLAB*>(Root(stage)));
    FieldDeparture rally = March(), attack = March();
    rally.rally = EnumFieldTaskRally::RallyLeader;
    // The other player's base costs 6, from PVP_PENALTY_USE_POINT_1, where the base price is 3. A
    // higher price is shown without the usual one beside it.
    attack.targetID = other;
    const struct {
        const char* name;
        SquadDeparture departure;
        int held;
        const char* before;  // the usual price where the new one is lower, else empty
        const char* price;
        // Red goes before the other colours: a price of 5 is green for a player who holds 5 and
        // red for one who holds 4. Holding exactly the price is enough, as the first case shows
        // with 8.
        FONT_COLOR color;
    } cases[] = {
        {"usual", March(), 8, "", "8", FONT_COLOR::WHITE_1},
        {"too much", March(), 7, "", "8", FONT_COLOR::RED_1},
        {"less", rally, 5, "8", "5", FONT_COLOR::GREEN_1},
        {"less, and still too much", rally, 4, "8", "5", FONT_COLOR::RED_1},
        {"more", attack, 6, "", "6", FONT_COLOR::ORANGE_1},
        {"free", ForgottenLabDeparture{5}, 0, "", "FREE", FONT_COLOR::WHITE_1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Give(EnumResourcePoint::CommanderHaviorPoint, c.held);
        // Both resources get the same amount, since an attack on a monster takes one and an attack
        // on a player the other.
        Give(EnumResourcePoint::CommanderPointSack, c.held);
        Open<Window>({.departure = c.departure});
        const DepartureButton& button = Opened<Window>()->button;
        // The button has one layout for a reduced price and one for all others. Just one of them
        // may be active, and the price is read from that one.
        const bool isLess = button->goDiscountUseCost->active();
        EXPECT_EQ(isLess ? button->lblDiscountOriginCount->text : "", c.before);
        EXPECT_NE(button->goNormalUseCost->active(), isLess);
        const auto& price = isLess ? button->lblDiscountBuffedCount : button->lblUseCount;
        EXPECT_EQ(price->text, c.price);
        EXPECT_EQ(price->color, Util::GetLabelColor(c.color));
        scene->CloseDisplay<Window>();
        step();
    }
}

TEST_F(SquadsLeaving, LeaveAMonsterToThoseWhoFightIt) {
    const ObjID stranger(EnumCategory::User, 0, 8);
    const struct {
        ObjID owner;
        // A march on its way to the monster bars others from it. One that is coming home no longer
        // does.
        EnumFieldTaskState state;
        int monsterType;
        const char* toast;
    } cases[] = {
        {User::ObjID(), EnumFieldTaskState::GoToTarget, 1, "COMMON_SYSTEM_MESSAGE_ALREADY_BATTLE"},
        {User::ObjID(), EnumFieldTaskState::ComebackHome, 1, ""},
        {stranger, EnumFieldTaskState::GoToTarget, 1, "COMMON_SYSTEM_MESSAGE_ALREADY_OTHERS_BATTLE"},
        {User::ObjID(), EnumFieldTaskState::GoToTarget, 3, ""},  // any number may fight an empire's monster
    };
    SquadDeck deck(5, 5);
    // The deck needs somebody in it, so that the only thing left to refuse is the fight over the
    // monster.
    deck.Add(Squad(1));
    for (const auto& c : cases) {
        LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Name\n1 " + std::to_string(c.monsterType) + " Bear\n");
        Describe({.GameObjID = monster, .Description = answer::INFO_GAMEOBJECT_DESC_MONSTER{.LV = 2}});
        // The march keeps the same id in every case, so each Upsert replaces the march before and
        // only one exists at a time.
        const auto bytes = ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, 2, 5),
                                                           .OwnerID = c.owner,
                                                           .State = static_cast<std::int32_t>(c.state),
                                                           .DefenderID = monster,
                                                           .Path = answer::INFO_PATH{}});
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
        const auto refusal = DepartureMode::Of(March())->Refuse(deck);
        // No refusal reads as an empty text, which lets one column of the table cover both
        // results.
        EXPECT_EQ(refusal ? refusal->text : "", c.toast);
    }
}

TEST_F(SquadsLeaving, BringTheBestToADistrictThatAreWhole) {
    Open<Window>({.departure = DistrictDeparture{3}});
    // The squads arrive while the window is open. Hero 3 is wounded and must be passed over.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {Led(1), Led(2), Led(3, 20, EnumHeroState::Wounded)}});
    Opened<Window>()->btn_AutoAssign->click();
    step();
    // Port has two places, so the other three of the five are locked.
    EXPECT_EQ(Deck(), "12xxx");
}

TEST_F(SquadsLeaving, StayWhenNobodyElseCanCome) {
    // Hero 2 is wounded before the window opens, so it can choose only hero 1 and leaves the
    // second place empty.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {Led(1), Led(2, 20, EnumHeroState::Wounded)}});
    Open<Window>({.departure = March()});
    EXPECT_EQ(Deck().substr(0, 2), "1-");
    pass(1);
    Opened<Window>()->btn_AutoAssign->click();
    step();
    EXPECT_EQ(Deck().substr(0, 2), "1-");
    // The tap finds nobody to add. It must say so and leave hero 1 in the deck.
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_SQUADEDIT_FULL");
}

TEST_F(SquadsLeaving, FollowThePlayersChoice) {
    Open<Window>({.departure = March()});
    Tap(0, Window::DeckBlock::kRemove);
    // Taking a hero out leaves a gap; the one behind does not move up.
    EXPECT_EQ(Deck().substr(0, 2), "-2");
    Tap(0, Window::DeckBlock::kFill);
    const auto popup = Opened<GUI_OfficerSelectionPopup>();
    ASSERT_EQ(popup->sheet_Hero->ItemCount(), 1) << "the other one is in the deck";
    // A tap on a row only marks the hero. He goes into the deck with OK, and into the place that
    // was tapped, not the next free one.
    tap(popup->sheet_Hero->GetSheetBlockHandler<SquadBlock>(0)->object());
    step();
    popup->btnOK->click();
    step();
    EXPECT_EQ(Deck().substr(0, 2), "12");

    Tap(1, Window::DeckBlock::kEdit);
    EXPECT_EQ(Opened<Window>()->editor.Hero(), ObjID(EnumCategory::Hero, 2));
    // The first Escape ends the editing and the second closes the window.
    Escape();
    EXPECT_FALSE(Opened<Window>()->editor.Edited()) << "it closes only the panel";
    Escape();
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
}

TEST_F(SquadsLeaving, WaitForTheServersUnits) {
    // Hero 1 lacks 15 recruits and hero 2 lacks 20. The reserve of 35 covers both exactly, so both
    // can be filled up.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {Led(1, 5), Led(2, 0)}, .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit), .Count = 35}}});
    Open<Window>({.departure = March()});
    EXPECT_EQ(Deck().substr(0, 2), "--") << "not before the answer";
    // Both squads are named in a single request.
    EXPECT_EQ(Asked<proto::GS_SQUAD_AUTO_REQ>()->RegisterSquads().size(), 2u);
    // The server's answer brings the units, and only then does the window put both heroes into the
    // deck.
    EXPECT_TRUE(Until([&] { return Deck().starts_with("12"); }));

    EXPECT_EQ(Opened<Window>()->lbl_AutoAssign->text, "BASE_UI_SQUADEDIT_CANCEL");
    pass(1);                                    // until touches are no longer held back
    Opened<Window>()->btn_AutoAssign->click();  // there is no better choice, so the tap empties the deck
    step();
    EXPECT_EQ(Deck().substr(0, 2), "--");
}

TEST_F(SquadsLeaving, StayAsThePlayerHasChosenThemHoweverLateTheirUnitsCome) {
    // The server answers nothing but pings from now on, so the request for units stays open until
    // the test answers it below.
    server.Faults().Add("pings-only=1000000");
    // Hero 2 has no units, and the reserve holds just the 20 he needs. That makes the window ask
    // for them when it opens.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {Led(1), Led(2, 0)}, .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit), .Count = 20}}});
    Open<Window>({.departure = March()});
    ASSERT_TRUE(Asked<proto::GS_SQUAD_AUTO_REQ>());
    for (int seconds = 0; seconds < 12; ++seconds) step(1), session.Update();  // then touches are no longer held back
    Tap(0, Window::DeckBlock::kFill);
    const auto popup = Opened<GUI_OfficerSelectionPopup>();
    tap(popup->sheet_Hero->GetSheetBlockHandler<SquadBlock>(0)->object());
    step();
    popup->btnOK->click();
    step();
    EXPECT_EQ(Deck().substr(0, 2), "1-");
    // The answer makes hero 2 fit to go. Since the player has filled the deck himself meanwhile,
    // hero 2 must not be added to it.
    Answer(answer::GS_SQUAD_AUTO_ACK{.Squads = {Led(1), Led(2)}});
    EXPECT_EQ(Deck().substr(0, 2), "1-");
}

TEST_F(SquadsLeaving, KeepTheirUnitsWhenNobodyCanLeadBetterOnes) {
    // The second soldier costs 500, but a hero has only 100, so nobody can lead even one of them.
    LoadSample<COMMON_UNIT_SOLDIER_INFO>(
        "[TABLE]\nKIND Tier Properties\n1 1 (CC.2034:BASE:5)\n2 2 (CC.2034:BASE:500)\n");
    // The id one above the recruit's is that of the second soldier. Nine of them lie in reserve,
    // and they must not tempt the window into stripping the squads of their recruits.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {Led(1), Led(2)}, .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit) + 1, .Count = 9}}});
    Open<Window>({.departure = March(), .squads = {Squad(1), Squad(2)}});
    pass(1);
    Opened<Window>()->btn_AutoAssign->click();
    step();
    EXPECT_EQ(Deck().substr(0, 2), "12");
}

TEST_F(SquadsLeaving, AreChosenAnewOnceAChangeWasRefused) {
    // With only pings answered, the change to the squad stays undecided until the test refuses it.
    server.Faults().Add("pings-only=1000000");
    Open<Window>({.departure = March()});
    Tap(0, Window::DeckBlock::kEdit);
    step();
    const auto& editor = Opened<Window>()->editor;
    // Lowers the first unit's count from 20 to 3 in the panel. Nothing is sent until the button
    // below is clicked.
    editor.panel->m_sheetSquadEdit->GetSheetBlockHandler<SquadEditor::Block>(0)->count.Select(3);
    step();
    editor.panel->m_btnExecAdjust->click();
    ASSERT_TRUE(Asked<proto::GS_SQUAD_REGISTER_REQ>());
    // While the answer is awaited, the deck stays as it was.
    EXPECT_EQ(Deck().substr(0, 2), "12");
    Refuse(ePACKET_ID::GS_SQUAD_REGISTER_ACK, 31006);
    step();
    EXPECT_EQ(Deck().substr(0, 2), "--") << "some of them may have lost their units";
}

TEST_F(SquadsLeaving, HaveTheirLossesMadeUpThoughNobodyJoinsThem) {
    // Hero 1 lacks 15 recruits and the reserve has exactly 15. Nothing is left for hero 2, who has
    // no units and so can't join.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {Led(1, 5), Led(2, 0)}, .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit), .Count = 15}}});
    Open<Window>({.departure = March(), .squads = {Squad(1)}});
    const auto& asked = *Asked<proto::GS_SQUAD_AUTO_REQ>();
    // Only the squad that was already chosen is named. The size is asserted because the next line
    // takes the first element.
    ASSERT_EQ(asked.RegisterSquads().size(), 1u);
    EXPECT_EQ(ObjID(asked.RegisterSquads()[0].SquadID()), Squad(1));
}

TEST_F(SquadsLeaving, KeepLineUps) {
    Open<Window>({.departure = March()});
    // Nothing is saved under this button yet, so the tap only brings up a toast.
    Opened<Window>()->Presets[2].btn->click();
    EXPECT_EQ(Toast(), "COMMON_TROOP_FREESET_E_NODATA");
    // Leaves hero 2 alone in the second place, and that line-up is saved under the third button.
    Tap(0, Window::DeckBlock::kRemove);
    Opened<Window>()->btn_SavePreset->click();
    step();
    Opened<GUI_SquadPresetPopup>()->PresetObjects[2].btn_Preset->click();
    step();
    Opened<Window>()->btn_AutoAssign->click();
    step();
    EXPECT_EQ(Deck().substr(0, 2), "12");
    Opened<Window>()->Presets[2].btn->click();
    step();
    // A saved line-up is filled in from the first place on. The gap that was in front of hero 2
    // when it was saved does not come back.
    EXPECT_EQ(Deck().substr(0, 2), "2-");
    const auto& chosen = Opened<Window>()->Presets[2].spr_Select;
    EXPECT_TRUE(chosen->active());

    // The deck no longer matches the saved line-up, so its mark has to go.
    Tap(0, Window::DeckBlock::kRemove);
    EXPECT_FALSE(chosen->active());
    // Hero 2 now has 5 of his 20 recruits and there are 9 more in reserve. Choosing the line-up
    // therefore asks the server for units first, and the mark waits for its answer.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {Led(1), Led(2, 5)}, .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit), .Count = 9}}});
    Opened<Window>()->Presets[2].btn->click();
    EXPECT_FALSE(chosen->active()) << "the server may refuse";
    EXPECT_TRUE(Until([&] { return chosen->active(); }));
}

TEST_F(SquadsLeaving, LeaveTheirLineUpsPopupAlone) {
    Open<Window>({.departure = March()});
    Opened<Window>()->btn_SavePreset->click();
    step();
    const auto popup = Opened<GUI_SquadPresetPopup>();
    // A reference that turns false once the window is destroyed. The check below proves that it is
    // really gone and not merely closed.
    const engine::Ref<Window> window = Opened<Window>();
    scene->CloseDisplay<Window>();  // as the server's answer to a departure does
    pass(6);
    EXPECT_FALSE(window);
    // The popup has outlived the window that opened it. The tap must still close it, with no
    // window left to save a line-up from.
    popup->PresetObjects[2].btn_Preset->click();
    step();
    EXPECT_FALSE(popup->IsOpened());
}

TEST_F(SquadsLeaving, AskHowLongARallyWaits) {
    FieldDeparture rally = March();
    rally.rally = EnumFieldTaskRally::RallyLeader;
    Open<Window>({.departure = rally});
    // For the leader of a rally the tap doesn't send anything yet; it opens the choice of waiting
    // time.
    Go();
    const auto popup = Opened<GUI_RallyWaitTimePopup>();
    popup->m_listButtons[2].button->click();
    popup->btnOK->click();
    step(), step();
    // The third button, index 2, stands for Time_3, and that is what the request has to carry.
    EXPECT_EQ(Asked<proto::GS_FIELD_TASK_CREATE_REQ>()->RallyWaitTime(),
              static_cast<int>(EnumRallyWaitTimeType::Time_3));
    EXPECT_TRUE(scene->IsDisplayOpened<Window>()) << "until the rally stands";
    EXPECT_TRUE(Open<GUI_RallyWaitTimePopup>({})->m_listButtons[2].select->active()) << "as he chose last";
    popup->Close();
    // The server's answer closes the window, so the test waits for it.
    EXPECT_TRUE(Until([&] { return !scene->IsDisplayOpened<Window>(); }));
}

TEST_F(SquadsLeaving, LookAgainOnceThePlayerHasDecided) {
    FieldDeparture rally = March();
    rally.rally = EnumFieldTaskRally::RallyLeader;
    Open<Window>({.departure = rally});
    Go();
    // The monster was there at the first tap and vanishes while the player picks a time. The check
    // has to run again after OK, or squads would be sent to a target that no longer exists.
    Field::FieldObjectContainer().Remove(monster);
    Opened<GUI_RallyWaitTimePopup>()->btnOK->click();
    step(), step();
    EXPECT_EQ(Toast(), "E_FIELD_OBJECT_NOT_FOUND");
    // Unlike a refusal that the player can put right, a target that is gone closes the window.
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
}

TEST_F(SquadsLeaving, MoveIntoAnOutpostOnceItStands) {
    const ObjID outpost(EnumCategory::IsleOutpost, 1, 9);
    Open<Window>({.departure = OutpostDeparture{.cell = {3, 4}, .name = "Fort", .startID = base}});
    Go();
    EXPECT_EQ(Asked<proto::GS_FIELD_CREATE_OUTPOST_REQ>()->PosY(), 4);
    // The march needs the outpost's id, which first becomes known with this answer. The window
    // then sends the second request by itself, with the squads chosen before.
    Answer(answer::GS_FIELD_CREATE_OUTPOST_ACK{.OutpostID = outpost});
    const auto& asked = *Asked<proto::GS_FIELD_TASK_CREATE_REQ>();
    EXPECT_EQ(ObjID(asked.TargetObjID()), outpost);
    EXPECT_EQ(asked.Squads().size(), 2u);
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
}

TEST_F(SquadsLeaving, StayWithTheirOutpostUntilTheServerAnswers) {
    const OutpostDeparture outpost{.cell = {3, 4}, .name = "Fort", .startID = base};
    const auto& window = *Open<Window>({.departure = outpost});
    Go();
    // While the request for the outpost is open, Escape must not close the window, since the
    // second request starts from it.
    Escape();
    step();
    EXPECT_TRUE(window.IsOpened()) << "the squads leave from here";
    // After the refusal nothing is awaited any more, so the login that follows has no reason to
    // close the window.
    Refuse(ePACKET_ID::GS_FIELD_CREATE_OUTPOST_ACK, 1);
    // Raises the event that tells of the finished loading after a login, and gives the window two
    // frames to act on it.
    const auto logIn = [] {
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
        step(), step();
    };
    logIn();
    EXPECT_TRUE(window.IsOpened());
    Go();
    pass(1);
    Go();
    // This time the login falls into the wait for an answer. Trying again could ask for the
    // outpost twice, so the window closes.
    logIn();
    EXPECT_FALSE(window.IsOpened()) << "the answer is lost, and the outpost may exist";
}

TEST_F(SquadsLeaving, ReturnTheOtherWayRound) {
    const ObjID outpost(EnumCategory::IsleOutpost, 1, 9);
    Describe({.GameObjID = outpost, .OwnerID = User::ObjID(), .Pos_X = 100, .Pos_Y = 80});
    auto squad = Led(1, 5);
    // Only squad 1 is at the outpost. Squad 2 is still at the base and must not be offered.
    squad.HostID = outpost;
    // Squad 1 lacks 15 recruits and the reserve has 15. On any other march from the base the
    // window would ask for them, but on the way home it must not.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {squad}, .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit), .Count = 15}}});
    OpenDeparture(FieldDeparture{.startID = outpost, .kind = EnumFieldTaskKind::SquadReturn});
    step();
    EXPECT_EQ(Deck().substr(0, 2), "1-") << "only who is there";
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_SQUAD_AUTO_REQ), 0) << "he keeps his troops";
    Go();
    const auto& asked = *Asked<proto::GS_FIELD_TASK_CREATE_REQ>();
    // The window starts from the outpost, yet the request names the base as camp and the outpost
    // as target.
    EXPECT_EQ(ObjID(asked.BaseCampID()), base);
    EXPECT_EQ(ObjID(asked.TargetObjID()), outpost);
}

TEST_F(SquadsLeaving, FightInTheLaboratoryWithoutUnits) {
    // With a limit of two, one place is left beside the squad that is passed in.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nBATTLE_SQUAD_LIMIT_MAX 2\nBATTLE_NONEPVP_SQUAD_SLOT_MAX 2\n");
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = {Led(1), Led(2), Led(3, 0)}});
    // Squad 3 has no units and would be refused on a march. Here it keeps its place, and the free
    // one goes to hero 1.
    Open<Window>({.departure = ForgottenLabDeparture{5}, .squads = {Squad(3)}});
    EXPECT_EQ(Deck(), "13") << "who was there stays";
}

TEST_F(SquadsLeaving, FightAsOftenAsThePlayerLikes) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Name\n1 3 Tank\n");
    // Kinds 3 and 4 are shown to the player and kind 5 is not. The list has three rows all the
    // same, because it holds one more besides the table's.
    LoadSample<COMMON_FIELD_BUILDING_INFO>(R"(
        [RELAYATTACK]
        KIND  ShowOptionFOUser  RelayCount  TextLocked  RequirementsFOUser
        3     1                 3           -           -
        4     1                 5           Locked      (MonsterType.1:0)
        5     0                 9           -           -)");
    Open<Window>({.departure = March()});
    RelayChoice& relay = Opened<Window>()->relay;
    relay->btn_MultipleOptionListOpen->click();
    step();
    ASSERT_EQ(relay->sheet_MultipleOption->ItemCount(), 3);
    const auto choose = [&](int row) {
        tap(relay->sheet_MultipleOption->GetSheetBlockHandler<RelayChoice::Block>(row)->object());
    };
    // The list doesn't follow the table's order: row 0 is kind 4 with its five rounds and row 1 is
    // kind 3 with three. Tapping the locked row shows its text and leaves the choice at 0.
    choose(0);
    EXPECT_EQ(Toast(), "Locked");
    EXPECT_EQ(relay.Kind(), 0);
    choose(1);
    EXPECT_EQ(relay.Kind(), 3);
    Go();
    EXPECT_EQ(Asked<proto::GS_FIELD_TASK_CREATE_REQ>()->RelayActionKIND(), 3);

    // The choice outlives the window, so a new one starts with kind 3.
    Open<Window>({.departure = March()});
    EXPECT_EQ(Opened<Window>()->relay.Kind(), 3) << "as last time";
}

TEST_F(SquadsLeaving, WearTheSkinOfThePlayersChoice) {
    LoadSample<COMMON_CUSTOMIZING_INFO>(R"(
        [CONST]
        DEFAULT_TROOPSKIN_KIND  1
        [TABLE]
        KIND  CustomizingType
        1     TroopSkin
        2     TroopSkin
        3     TroopSkin)");
    // Adds a skin, or with isOver marks it as run out. The same call does both, since Upsert
    // replaces the record of a kind that is already there.
    const auto own = [](int kind, bool isOver = false) {
        const auto record = ToBytes(answer::INFO_CUSTOMIZING{.KIND = kind, .RemoveFlag = isOver});
        User::CustomizingContainer().Upsert(*static_cast<const proto::INFO_CUSTOMIZING*>(Root(record)));
    };
    for (const int kind : {1, 2, 3}) own(kind);
    Open<Window>({.departure = March()});
    Opened<Window>()->btn_TroopSkinSelect->click();
    step();
    const auto popup = Opened<GUI_SkinTroopsPopup>();
    const auto row = [&](int index) {
        return popup->m_sheetSkins->GetSheetBlockHandler<GUI_SkinTroopsPopup::Block>(index);
    };
    // The rows follow the kinds, so index 2 is skin 3.
    tap(row(2)->object());
    step();
    EXPECT_TRUE(row(2)->m_goSelected->active());
    own(3, true);
    step();
    // With skin 3 gone, the choice falls back to the default skin, kind 1 in row 0.
    EXPECT_TRUE(row(0)->m_goSelected->active()) << "the time of the chosen one is over";
    tap(row(1)->object());
    step();
    popup->btn_Confirm->click();
    step();
    Go();
    // Row 1 is skin 2. It has to arrive in the request, which shows that the choice passed from
    // the popup through the window.
    EXPECT_EQ(Asked<proto::GS_FIELD_TASK_CREATE_REQ>()->TroopSkinKIND(), 2);
}

TEST_F(SquadsLeaving, AskBeforeAChangedSquadIsLeft) {
    const struct {
        const char* way;
        // How the player turns away from the squad he is editing. Each way has to bring up the
        // same question first.
        std::function<void(Window&)> leave;
        int edited;        // the hero who is edited afterwards; 0: none
        const char* deck;  // empty: the window has closed
    } cases[] = {
        {"for another", [&](Window&) { Tap(1, Window::DeckBlock::kEdit); }, 2, "12"},
        {"at home", [&](Window&) { Tap(0, Window::DeckBlock::kRemove); }, 0, "-2"},
        {"by the way back", [](Window& window) { window.OnGoBackFromTitleMenu(); }, 0, ""},
        {"by Escape", [&](Window&) { Escape(); }, 0, "12"},
    };
    for (const auto& c : cases) {
        // Saving or not makes no difference to where the player ends up, only to whether a request
        // is sent. Both runs therefore share the expected values.
        for (const bool saves : {true, false}) {
            SCOPED_TRACE(std::string(c.way) + (saves ? ", saved" : ""));
            Open<Window>({.departure = March()});
            const auto window = Opened<Window>();
            Tap(0, Window::DeckBlock::kEdit);
            step();
            const auto& units = window->editor.panel->m_sheetSquadEdit;
            // Removing the units in the panel is the change that hasn't been saved.
            units->GetSheetBlockHandler<SquadEditor::Block>(0)->btnUnitRemove->click();
            step();
            c.leave(*window);
            Press(saves ? "UI_COMMON_CONFIRM_CHECK" : "UI_COMMON_CONFIRM_CANCEL");
            step(), step();
            if (saves) EXPECT_TRUE(Asked<proto::GS_SQUAD_REGISTER_REQ>());
            // Reads 0 when nobody is being edited, to match the table.
            EXPECT_EQ(window->editor.Edited() ? window->editor.Hero().KIND() : 0, c.edited);
            EXPECT_EQ(scene->IsDisplayOpened<Window>() ? Deck().substr(0, 2) : "", c.deck);
            // Comes after the checks, which shows that the window goes on without waiting for the
            // answer. It also leaves no request open for the next case.
            if (saves) Answer(answer::GS_SQUAD_REGISTER_ACK{});
            scene->CloseDisplay<Window>();
            step();
        }
    }
}

// Adds the common beginning of the tests below: hero 1's squad is open in the panel with its count
// set from 20 to 5 and not yet saved.
struct UnsavedSquads : SquadsLeaving {
    void ChangeASquad() {
        Open<Window>({.departure = March()});
        Tap(0, Window::DeckBlock::kEdit);
        step();
        Opened<Window>()->editor.panel->m_sheetSquadEdit->GetSheetBlockHandler<SquadEditor::Block>(0)->count.Select(5);
        step();
    }
    void GoWithAnUnsavedSquad() {
        ChangeASquad();
        Go();
    }
};

TEST_F(UnsavedSquads, AskAboutChangesBeforeTheyLeave) {
    GoWithAnUnsavedSquad();
    EXPECT_EQ(CountDepartures(), 0) << "the player hasn't saved what he sees";
    // Cancel means leaving without saving, not staying. The departure that the question held up is
    // then sent without another tap.
    Press("UI_COMMON_CONFIRM_CANCEL");
    step(), step();
    EXPECT_EQ(CountDepartures(), 1);
}

TEST_F(UnsavedSquads, LeaveOnceTheyAreSaved) {
    server.Faults().Add("pings-only=1000000");
    ChangeASquad();
    // The change is on its way to the server but not yet confirmed, so Go has to wait instead of
    // sending the squad with its old units.
    Opened<Window>()->editor.panel->m_btnExecAdjust->click();
    Go();
    EXPECT_EQ(CountDepartures(), 0);
    // The confirmation releases the waiting departure, with no second tap on the button.
    Answer(answer::GS_SQUAD_REGISTER_ACK{.Squads = {Led(1, 5)}});
    step();
    EXPECT_EQ(CountDepartures(), 1);
}

TEST_F(UnsavedSquads, SayNothingFalseWhenTheConnectionBreaksBeforeTheyLeave) {
    server.Faults().Add("pings-only=1000000");
    GoWithAnUnsavedSquad();
    // The player chooses to save first, so the departure now waits for the answer to the register
    // request.
    Press("UI_COMMON_CONFIRM_CHECK");
    ASSERT_TRUE(Asked<proto::GS_SQUAD_REGISTER_REQ>());
    Answer(answer::GS_SQUAD_UNREGISTER_ACK{.Squads = {Led(1, 0)}});  // comes first: the squad has no units just then
    // Breaks the connection at the next ping, between the two answers. The squad stays empty in
    // the model, and the departure that was waiting must not be judged by that.
    server.Faults().Add("close-before:GS_USER_PING_REQ");
    SendHandle::SendGS_USER_PING_REQ();
    ASSERT_TRUE(Until([&] { return !session.IsConnected(); }));
    // A false message could appear some frames after the break, so several are watched.
    for (int frames = 0; frames < 5; ++frames) {
        step();
        EXPECT_EQ(ToastMessage::Count(), 0) << "that the player has chosen nobody";
    }
}

}  // namespace
}  // namespace game
