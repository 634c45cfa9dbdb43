/*
 * Checks the steps that load the account's data at login, one for each kind of content. A step is
 * looked up by its content, reads its part of the base record and writes it to User. The tests
 * cover whether old data is replaced, kept or dropped, and which events are raised on the way.
 */
#include <gtest/gtest.h>

#include "core/EnumNames.h"
#include "core/events/GameEventHandler.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/loading/ContentSteps.h"
#include "model/player/NewMarkContainer.h"
#include "net/answer/INFO_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_BASE.h"

namespace game {
namespace {

struct ContentSteps : testing::Test {
    // User is destroyed before and after, so neither earlier tests nor these leave data behind for
    // the next.
    ContentSteps() { User::DestroyInstance(); }
    ~ContentSteps() override { User::DestroyInstance(); }
    static void Load(EnumUserContents content, const answer::INFO_BASE& data) {
        const auto bytes = ToBytes(data);
        // The step is used without a check for null, so the content must be one that has a step.
        FindContentStep(content)->Load(*static_cast<const proto::INFO_BASE*>(Root(bytes)));
    }
};

TEST_F(ContentSteps, KnowEveryContentButThePresets) {
    // Goes through the whole enum, so a new content without a step fails here by its name.
    for (const auto content : EnumValues<EnumUserContents>()) {
        const bool unknown = content == EnumUserContents::CommanderPreset || content == EnumUserContents::__MAX;
        EXPECT_EQ(FindContentStep(content) == nullptr, unknown) << EnumText(content);
    }
}

TEST_F(ContentSteps, ReplaceWhatTheAccountHeld) {
    const auto mark = [](std::uint64_t kind) {
        return answer::INFO_BASE{.NewMark = {{.NewMarkID = ObjID(EnumNewMark::Hero, kind), .Value = 1}}};
    };
    Load(EnumUserContents::NewMark, mark(1));
    // Forgets what the first load may have queued, so that only the second is heard.
    GameEventHandler::Instance().Reset();
    std::string heard;
    const auto listen = [&](std::string_view eventID, const EventParam&) { heard += eventID; };
    GameEventHandler::Instance().Dispatcher().AttachWholeListener(listen, eEventPriority::Normal);
    Load(EnumUserContents::NewMark, mark(2));
    // Mark 1 is gone: a load replaces the marks and doesn't merge them.
    EXPECT_EQ(User::NewMarkContainer().Count(), 1);
    EXPECT_TRUE(User::NewMarkContainer().Contains(ObjID(EnumNewMark::Hero, 2)));
    EXPECT_EQ(heard, "") << "windows hear of it with the next update";
    GameEventHandler::Instance().Reset();
}

TEST_F(ContentSteps, WithoutARecordLeaveOrForget) {
    Load(EnumUserContents::User, {.UserGameObject = {{.Pos_X = 12, .Pos_Y = 8}}});
    // An empty record leaves the position and the chronicle as they were. For the guild, having no
    // record means having no guild, so its ID falls back to 0.
    Load(EnumUserContents::User, {});
    EXPECT_EQ(User::Instance().PosX, 12);
    Load(EnumUserContents::ServerChronicle, {.ChronicleInfo = answer::INFO_CHRONICLE{.StartTime = 5}});
    Load(EnumUserContents::ServerChronicle, {});
    EXPECT_EQ(User::Instance().ChronicleStartTime, 5);
    Load(EnumUserContents::Guild, {.Guild = {{.GuildBase = answer::INFO_GUILD_BASE{.GuildID = ObjID(1, 77)}}}});
    EXPECT_EQ(User::GuildDBID(), 77);
    Load(EnumUserContents::Guild, {});
    EXPECT_EQ(User::GuildDBID(), 0);
}

TEST_F(ContentSteps, TellOfAGuildThatChangedWhileThePlayerWasAway) {
    using namespace GameEvent::ID;
    auto& hub = GameEventHandler::Instance();
    hub.Reset();
    std::string heard;
    const auto listen = [&](const EventIDs& ids) {
        // Both IDs may come in one set, so the order "out in" in the text is that of these two
        // lines.
        if (ids.contains(UPDATE_DATA_BASE_INFO_GUILD_QUIT)) heard += "out ";
        if (ids.contains(UPDATE_DATA_BASE_INFO_GUILD_JOIN)) heard += "in ";
    };
    hub.Updater().AttachWholeListener(listen, eEventPriority::Normal);
    // 0 stands for a base without a guild record. Joining is told at the first 77, nothing at the
    // second, both at the change to 78, and leaving only at the first 0.
    for (const int guild : {77, 77, 78, 0, 0}) {
        answer::INFO_BASE base;
        if (guild != 0) base.Guild = {{.GuildBase = answer::INFO_GUILD_BASE{.GuildID = ObjID(1, guild)}}};
        Load(EnumUserContents::Guild, base);
        // The updater collects the IDs and hands them over here, so they appear before the guild's
        // number in the text.
        hub.Updater().InvokeEvents();
        heard += std::to_string(guild) + " ";
    }
    EXPECT_EQ(heard, "in 77 77 out in 78 out 0 0 ");
    hub.Reset();
}

}  // namespace
}  // namespace game
