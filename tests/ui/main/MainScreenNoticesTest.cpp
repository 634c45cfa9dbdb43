// What the main screen tells by itself: notices of the server, and marches that come for the player.
#include "core/time/RealTimer.h"
#include "data/local/FTLocalOptions.h"
#include "data/shown/FontColor.h"
#include "engine/Renderer.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/INFO_FIELD.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_FIELD.h"
#include "ui/GuiFixture.h"
#include "ui/main/GUI_AlertBgScreen.h"
#include "ui/main/GUI_RollingSystemMessageGadget.h"

namespace game {
namespace {

// Field and User are singletons that outlive a test, so both are dropped before and after it; a
// march left in the field would still threaten the base in the next test. The player and his isle
// then get the number 7, which makes the marches from Send come for him, while `stranger` is
// somebody else.
struct MainScreenNotices : GuiFixture {
    const ObjID me{EnumCategory::User, 0, 7}, base{EnumCategory::IsleUser, 0, 7};
    const ObjID stranger{EnumCategory::User, 0, 8};

    MainScreenNotices() {
        Field::DestroyInstance();
        User::DestroyInstance();
        User::UserBaseData().MyObjID = me;
        User::Instance().IsleObjID = base;
    }
    ~MainScreenNotices() override {
        Field::DestroyInstance();
        User::DestroyInstance();
    }
    static ObjID March(int number) { return ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, number); }
    // Stands in for the server: the march is written to bytes, read back as the proto type that
    // the container takes, and upserted under an ID made of kind and number. Target and attacker
    // are fixed, so calls differ just in number, kind, owner and state.
    void Send(int number, EnumFieldTaskKind kind, const ObjID& owner, EnumFieldTaskState state) {
        answer::INFO_FIELD_TASK march{.GameObjID = ObjID(EnumCategory::FieldTask, kind, number),
                                      .OwnerID = owner,
                                      .State = static_cast<std::int8_t>(state),
                                      .AttackerID = ObjID(EnumCategory::IsleUser, 0, 8),
                                      .DefenderID = base,
                                      .PosTarget = answer::INFO_POINT{.X = 5}};
        march.Path = answer::INFO_PATH{};
        march.Description =
            ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{.Attacker = {{.GuildID = ObjID(EnumCategory::Guild, 0, 60)}}});
        const auto bytes = ToBytes(march);
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
        // The colour test relies on these frames: after the second march it reads the new colour
        // without asking for a check.
        step(), step();
    }
    // Gives null also for an alert that exists but is closed, and looks it up anew at each call.
    GUI_AlertBgScreen* Alert() const {
        auto* const alert = scene->GetDisplay<GUI_AlertBgScreen>();
        return alert && alert->IsOpened() ? alert : nullptr;
    }
};

TEST_F(MainScreenNotices, ColourTheScreenByTheMostUrgentMarch) {
    using enum EnumFieldTaskState;
    Send(1, EnumFieldTaskKind::SquadSupport, stranger, GoToTarget);
    GUI_AlertBgScreen::CheckOpenAlertScreen();
    ASSERT_TRUE(Alert());
    // Blue is enough to tell the two apart: near 1 while just a support is coming, near 0 once
    // march 2, an attack, has joined it.
    EXPECT_GT(Alert()->sprAlert->color.b, 0.9f);
    Send(2, EnumFieldTaskKind::Move, stranger, GoToTarget);
    EXPECT_LT(Alert()->sprAlert->color.b, 0.1f);
    // With the attack muted by option 2, the support that is still on its way decides the colour
    // again. Option 1 then mutes the support too, and nothing is left to keep the screen open.
    FTLocalOptions::Set(2, [](auto& option) { option.AlarmMute = 1; });
    GUI_AlertBgScreen::CheckOpenAlertScreen();
    EXPECT_GT(Alert()->sprAlert->color.b, 0.9f) << "he has muted the attack";
    FTLocalOptions::Set(1, [](auto& option) { option.AlarmMute = 1; });
    GUI_AlertBgScreen::CheckOpenAlertScreen();
    EXPECT_FALSE(Alert());
}

TEST_F(MainScreenNotices, RunInTurnAndNotTooOften) {
    // The clock counts milliseconds but a notice's times are in seconds, hence the division.
    const std::int64_t now = RealTimer::Now().time_since_epoch().count() / 1000;
    const auto notice = [&](int id, const char* text, int interval, std::int64_t begin, std::int64_t end) {
        return answer::INFO_NOTICEINFO{
            .NoticeID = id, .Type = 1, .BeginTime = begin, .EndTime = end, .Interval = interval, .Message = text};
    };
    // Notice a may repeat without a pause and b after 6,000 at the earliest; c has yet to begin,
    // and d ended a second ago.
    Receive(answer::GS_SERVER_NOTICE_UPDATE_NFY{
        .NoticeInfos = {notice(1, "a", 0, now - 3, now + 9'000), notice(2, "b", 6'000, now - 2, now + 9'000),
                        notice(3, "c", 0, now + 8'000, now + 9'000), notice(4, "d", 0, now - 9, now - 1)}});
    const auto& gadget = *scene->GetDisplay<GUI_RollingSystemMessageGadget>();
    std::string shown;
    // 600 steps of 0.1 make 60 seconds: enough for several turns, but far less than b's interval.
    for (int i = 0; i < 600; ++i) {
        step(0.1);
        const std::string text = gadget.m_contentText->active() ? gadget.m_contentText->text : "";
        // Records changes alone, with "-" for an empty gadget: a, a, nothing, nothing, b becomes
        // "a-b".
        if (shown.empty() || shown.substr(shown.size() - 1) != (text.empty() ? "-" : text)) {
            shown += text.empty() ? "-" : text;
        }
    }
    // The gadget starts empty, shows a and then b with a gap between them, and goes back to a
    // because b has to wait.
    EXPECT_EQ(shown.substr(0, 6), "-a-b-a") << shown;
    EXPECT_EQ(std::ranges::count(shown, 'b'), 1);
    EXPECT_EQ(shown.find_first_of("cd"), shown.npos);
    // An update without notices withdraws those sent before.
    Receive(answer::GS_SERVER_NOTICE_UPDATE_NFY{});
    EXPECT_FALSE(gadget.IsOpened());
}

TEST_F(MainScreenNotices, NameTheTimeOfAMaintenanceInRed) {
    const std::int64_t now = RealTimer::Now().time_since_epoch().count() / 1000;
    Receive(answer::GS_SERVER_NOTICE_UPDATE_NFY{.NoticeInfos = {{.NoticeID = 1,
                                                                 .Type = 1,
                                                                 .BeginTime = now - 3,
                                                                 .EndTime = now + 9'000,
                                                                 .IsMaintenance = 1,
                                                                 .Message = "We rest"}}});
    // The gadget starts without text, so the notice gets time to appear before its text is read.
    pass(6);
    const std::string text = scene->GetDisplay<GUI_RollingSystemMessageGadget>()->m_contentText->text;
    // The notice begins with the time zone, in red.
    const std::string red = Util::MakeLabelColorBBCodeText("[", FONT_COLOR::RED_1);
    // Cutting the coloured "[" at its closing "[-]" leaves the opening tags and the bracket, which
    // is how the text must start. The next check wants the colour closed before the message, so
    // that just the time is red.
    EXPECT_TRUE(text.starts_with(red.substr(0, red.find("[-]")))) << text;
    EXPECT_TRUE(text.ends_with("[-][/c] We rest")) << text;
}

}  // namespace
}  // namespace game
