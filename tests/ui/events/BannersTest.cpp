// Banners of the shop's server, and adverts with a film or without.
#include "core/events/GameEventHandler.h"
#include "data/local/PlayerPrefsX.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EQUIPMENT_REAWARD_INFO.h"
#include "handlers/Receive.h"
#include "model/player/AdHistoryContainer.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/proto/GS_ADVERTISE.h"
#include "platform/shop/AdvertiseManager.h"
#include "platform/shop/ShopFixture.h"
#include "terminal/Screen.h"
#include "tools/TableWriter.h"
#include "ui/events/GUI_AdEventNoticePopup.h"
#include "ui/events/GUI_AdItemPopup.h"
#include "ui/events/GUI_AdvertisementDlgPopup.h"
#include "ui/events/GUI_EventNoticePopup.h"
#include "ui/events/GUI_WriteinfoPopup.h"
#include "ui/settings/GUI_OpinionSendPopup.h"
#include "ui/shop/GUI_ShopWindow.h"

namespace game {
namespace {

struct Banners : ShopFixture {
    // A banner that ends `left` from now; a negative span gives one that is already over. Its
    // button is a shortcut unless the test changes that.
    static UserEventBannerInfo Banner(std::int64_t id, int type, TimeSpan left = 1h) {
        UserEventBannerInfo banner;
        banner.BannerID = id;
        banner.BannerType = type;
        banner.BannerCloseDate = RealTimer::UtcNow() + left;
        banner.ShortcutsType = BannerShortcutsType::SHORTCUT;
        return banner;
    }
};

TEST_F(Banners, EachHasItsOwnTimeBoxAndWay) {
    UserEventBannerInfo page = Banner(2, BannerType::URL), plain = Banner(3, BannerType::URL);
    plain.ShortcutsType = BannerShortcutsType::CLOSE;
    page.HideRemainTime = 1;
    // The first banner ended a second ago, so its clock stands at zero and its button is disabled.
    // The second hides its clock, and the third has a button that just closes.
    const Ref popup = Open<GUI_EventNoticePopup>({.banners = {Banner(1, BannerType::EVENT, -1s), page, plain}});
    // Pages are counted from one here and blocks from zero. The step lets the new page show before
    // anything on it is read.
    const auto turn = [&](int number) {
        popup->board.Pages().GetSheetBlockHandler<BannerBoard::PageBlock>(number - 1)->btn_tab->click();
        step();
    };
    EXPECT_EQ(popup->lbl_eventRemainTime->text, "00:00:00");
    EXPECT_FALSE(popup->btn_shortcut->isEnabled()) << "it is over";
    tap(*popup->toggle_todayDontSee);
    EXPECT_TRUE(popup->toggle_todayDontSee->value);
    turn(2);
    EXPECT_FALSE(popup->toggle_todayDontSee->value) << "that was for the other one";
    EXPECT_FALSE(popup->lbl_eventRemainTime->active());
    popup->btn_shortcut->click();
    EXPECT_EQ(Toast(), "E_COMMON_BANNER_SHORTCUT_MESSAGE") << "it leads nowhere";
    // The tick on the first banner has to be found again although the user's name has changed in
    // the meantime.
    User::UserBaseData().UserName = "Somebody else by now";
    turn(1);
    EXPECT_TRUE(popup->toggle_todayDontSee->value);
    turn(3);
    EXPECT_EQ(popup->lbl_shortcut->text, "COMMON_UI_BUTTON_CLOSE");
    popup->btn_shortcut->click();
    EXPECT_FALSE(popup->IsOpened());
}
TEST_F(Banners, AreLeftByTheWayBackAlone) {
    const Ref popup = Open<GUI_EventNoticePopup>({.banners = {Banner(1, BannerType::EVENT)}});
    // Looks at the popup as the terminal lists it, by the names of things that can be touched.
    // `things` and `back` refer into `seen`, which therefore has to live until the touch.
    const Seen seen = LookAround();
    ASSERT_FALSE(seen.parts.empty());
    const auto& things = seen.parts[0].things;
    const auto back = std::ranges::find(things, "Back", &Thing::name);
    ASSERT_NE(back, things.end()) << "it has no button that closes it";
    EXPECT_TRUE(back->touch());
    step();
    EXPECT_FALSE(popup->IsOpened());
}
TEST_F(Banners, LeadToAProduct) {
    UserEventBannerInfo banner = Banner(1, BannerType::PRODUCT);
    // The kind that comes from the shop's own catalogue stands second, so the way to the shop
    // mustn't depend on the first entry alone.
    banner.BannerInfo.m_nPaymentKind = {99999, PaymentManager::PackageShop().GetbyProductCode("gold.500")->PackageKind};
    const Ref popup = Open<GUI_EventNoticePopup>({.banners = {banner}});
    popup->btn_shortcut->click();
    step();
    EXPECT_TRUE(Opened<GUI_ShopWindow>());
    EXPECT_FALSE(popup->IsOpened());
}

TEST_F(Banners, LeadNowhereFromAnotherServer) {
    constexpr int kOnlyTells = 99;
    const Ref popup = Open<GUI_EventNoticePopup>({.banners = {Banner(1, kOnlyTells)}});
    // Any difference between the two IDs makes the player a guest on this server. The same button
    // then just shows a message and leaves the popup open; once the IDs agree again, it closes the
    // popup.
    RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
    popup->btn_shortcut->click();
    EXPECT_EQ(Toast(), "E_COMMON_BANNER_SHORTCUT_MESSAGE");
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    popup->btn_shortcut->click();
    EXPECT_FALSE(popup->IsOpened());
}

// An advert for which no film can be shown.
struct AdvertsWithoutAFilm : Banners {
    AdvertsWithoutAFilm() {
        // The times are in seconds and the tests count on them: a banner gives way to the next
        // after 5, and an advert counts once banners were looked at for 10. The cooldown of 60 is
        // what the second row shows after the first advert.
        LoadSample<COMMON_ADVERTISE_INFO>(R"(
            [CONST]
            AD_BANNER_VIEW_TIME        10
            AD_BANNER_NONE_EVENT_TIME  5
            AD_VIEW_COOLTIME           60
            AD_MAX_REWARD_COUNT        1
            [TABLE]
            KIND  Rewards
            1     (Item.1:1)
            2     (Item.2:1)
            3     (Item.3:1))");
        Receive(answer::GS_ADVERTISE_REFRESH_ACK{});  // nothing was watched today
    }
    // Goes as far as the start of an advert. Command 1 announces it, and the server's answer is
    // what lets the banners open; a test then goes on with command 2, seen, and 3, reward taken.
    void Watch(const char* banners) {
        // The banners are fetched after the click, so the reply has to be in place before it.
        answers["EventBannerInfo"] = banners;
        list = Open<GUI_AdvertisementDlgPopup>();
        Row(0).btn_View->click();
        EXPECT_EQ(Asked<proto::GS_ADVERTISE_REWARD_REQ>()->Command(), 1);
        Answer(answer::GS_ADVERTISE_REWARD_ACK{.AdvertiseReward = Advert(0, 0), .Command = 1});
        step();
    }
    // The first row's advert as the server describes it: `seen` is the second at which it was
    // watched, 0 for not yet, and `rewarded` tells whether its reward was taken.
    static answer::INFO_ADVERTISE_REWARD Advert(std::int64_t seen, int rewarded) {
        return {.AdvertiseRewardID = ObjID(EnumAdvertiseType::DailyReward, 1),
                .AdvertiseType = static_cast<int>(EnumAdvertiseType::DailyReward),
                .AdvertiseKind = 1,
                .EndTime = seen,
                .RewardFlag = rewarded};
    }
    GUI_AdvertisementDlgPopup::Block& Row(int index) const {
        return *Ref(list->sheet_List->GetSheetBlockHandler<GUI_AdvertisementDlgPopup::Block>(index));
    }
    // The banners come from the shop's server and may need more than one step, so this waits for
    // the popup and for its first banner.
    bool HasBanners() {
        return Until(
            [&] { return Opened<GUI_AdEventNoticePopup>() && Opened<GUI_AdEventNoticePopup>()->board.Shown(); });
    }
    Ref<GUI_AdvertisementDlgPopup> list;
};

TEST_F(AdvertsWithoutAFilm, CountOnceHeHasLookedLongEnough) {
    Watch(
        R"({"ResultCode": 0, "UserEventBannerInfos": [{"BannerID": 1, "BannerType": 1}, {"BannerID": 2, "BannerType": 2}]})");
    ASSERT_TRUE(HasBanners());
    EXPECT_FALSE(Row(0).btn_View->isEnabled()) << "one is on its way";
    const Ref banners = Opened<GUI_AdEventNoticePopup>();
    EXPECT_EQ(banners->board.Shown()->BannerID, 1);
    engine::pass(5.5);
    EXPECT_EQ(banners->board.Shown()->BannerID, 2);
    // 5.5 and 5 seconds make 10.5, just past the 10 that are needed. The request goes out when the
    // popup is closed.
    engine::pass(5);
    banners->btn_Close->click();
    const auto* const seen = Asked<proto::GS_ADVERTISE_REWARD_REQ>();
    EXPECT_EQ(std::tuple(seen->Command(), seen->KIND(), seen->AdViewType()),
              std::tuple(2, 1, static_cast<int>(enumAdViewType::BannerType)));
    // Seen now but not rewarded yet: this is the state in which the row offers its reward. The
    // cooldown starts as well, and it holds for the adverts in the other rows too.
    Answer(answer::GS_ADVERTISE_REWARD_ACK{.AdvertiseReward = Advert(RealTimer::UtcNow().time_since_epoch() / 1s, 0),
                                           .Command = 2});
    step();
    Row(0).btn_Receive->click();
    EXPECT_EQ(Asked<proto::GS_ADVERTISE_REWARD_REQ>()->Command(), 3);
    EXPECT_EQ(Row(1).lbl_View->text, "COMMON_MARKET_FREE_AD_COOLTIME");
}
TEST_F(AdvertsWithoutAFilm, GiveNothingWhenHeLeavesEarlier) {
    Watch(R"({"ResultCode": 0, "UserEventBannerInfos": [{"BannerID": 1, "BannerType": 1}]})");
    ASSERT_TRUE(HasBanners());
    // 8 seconds fall short of the 10 that are needed.
    engine::pass(8);
    Opened<GUI_AdEventNoticePopup>()->btn_Close->click();
    step();
    EXPECT_TRUE(Row(0).btn_View->isEnabled()) << "he can try again";
    // Watch() has already picked up the request with command 1, so zero means that no command 2
    // followed.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ADVERTISE_REWARD_REQ), 0);
}
TEST_F(AdvertsWithoutAFilm, GiveNothingWithoutBanners) {
    // The server reports success but has nothing to show. The popup has to close by itself, and
    // the row must be usable again instead of waiting for a view that can't happen.
    Watch(R"({"ResultCode": 0, "UserEventBannerInfos": []})");
    EXPECT_TRUE(Until([&] { return !Opened<GUI_AdEventNoticePopup>(); }));
    EXPECT_EQ(Toast(), "E_AD_INVALID_COMMAND");
    EXPECT_TRUE(Row(0).btn_View->isEnabled());
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ADVERTISE_REWARD_REQ), 0);
}

TEST_F(Banners, OfferAPieceForOneAdvert) {
    // The offer lasts 60 seconds. Its second reward is looked up in the table below, where
    // EquipmentReward 2 stands for equipment 5 at level 3.
    LoadSample<COMMON_ADVERTISE_INFO>(R"(
        [CONST]
        AD_TUTORIAL_SPECIAL_REWARD_LIMIT_TIME  60
        [ITEMTYPETABLE]
        KIND  Type  Rewards
        7     100   (Item.1:1)(EquipmentReward.2:1))");
    LoadSample<COMMON_EQUIPMENT_REAWARD_INFO>("[TABLE]\nKIND  equipmentKIND  LV\n2     5  3");
    const Ref popup = Open<GUI_AdItemPopup>();
    // Opening the popup already sends a request, with AdViewState false; a later click sends the
    // same one with true.
    EXPECT_FALSE(Asked<proto::GS_ADVERTISE_LIMITED_REWARD_REQ>()->AdViewState()) << "its time begins";
    // The server's answer with the second at which the offer began; the time left is counted from
    // there.
    const auto offer = [](std::int64_t begun, int rewarded) {
        return answer::GS_ADVERTISE_LIMITED_REWARD_ACK{
            .AdvertiseReward =
                answer::INFO_ADVERTISE_REWARD{.AdvertiseRewardID = ObjID(EnumAdvertiseType::SpecialReward, 7),
                                              .AdvertiseType = static_cast<int>(EnumAdvertiseType::SpecialReward),
                                              .AdvertiseKind = 7,
                                              .BeginTime = begun,
                                              .RewardFlag = rewarded},
            .Command = 1};
    };
    const std::int64_t now = RealTimer::UtcNow().time_since_epoch() / 1s;
    Answer(offer(now, 0));
    step();
    EXPECT_FALSE(Opened<GUI_AdEventNoticePopup>());
    // Two taps, one request: the second comes while the first is unanswered.
    for (int taps = 0; taps < 2; ++taps) popup->btn_View->click();
    EXPECT_TRUE(Asked<proto::GS_ADVERTISE_LIMITED_REWARD_REQ>()->AdViewState());
    EXPECT_TRUE(HasAskedNothing());
    engine::pass(30);
    EXPECT_TRUE(popup->IsOpened());
    // 30 and 31 seconds make 61, one more than the limit, and the popup closes although its last
    // request was never answered.
    engine::pass(31);
    EXPECT_FALSE(Opened<GUI_AdItemPopup>());
}

struct Reviews : GameFixture {};
TEST_F(Reviews, AreAskedForOnceAfterEachSuccessUntilHeAnswers) {
    using Review = GUI_WriteinfoPopup;
    // With CONST_REVIEW 0 nobody is asked at all, not even after the first success.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nCONST_REVIEW  0");
    EXPECT_FALSE(Review::OpenReview(Review::STEP_01));
    LoadSample<COMMON_CONST_INFO>("[CONST]\nCONST_REVIEW  1\nCONST_REVIEW_GOOGLE_LINK  \"store\"");
    const Ref popup = Review::OpenReview(Review::STEP_01);
    popup->Close();
    // A step is used up once its popup has been shown, even if it was closed without an answer.
    // The next step asks again.
    EXPECT_FALSE(Review::OpenReview(Review::STEP_01));
    EXPECT_TRUE(Review::OpenReview(Review::STEP_02));
    step();
    Opened<Review>()->btn_Close->click();
    EXPECT_FALSE(Opened<Review>());
    EXPECT_TRUE(Review::OpenReview(Review::STEP_04)) << "he hasn't answered";
    step();
    // Saying no is an answer too: it leads to the opinion popup and ends the asking for good.
    Opened<Review>()->btn_ReviewNO->click();
    EXPECT_TRUE(Opened<GUI_OpinionSendPopup>());
    EXPECT_FALSE(Review::OpenReview(Review::STEP_03));
    // Step 3 was never used and its condition still holds, so the refusal just before comes from
    // the answer and not from the step.
    EXPECT_TRUE(Review::CheckReviewPopupCondition(Review::STEP_03));
}

}  // namespace
}  // namespace game
