/*
 * Drives push options through a chain of cases on one container: the server's list goes in, one
 * option is switched, and the container's list, the list in the request sent and the confirming
 * message box are compared. A last round checks how agreeing to adverts, or refusing them, shapes
 * the list after a login whose record names no options.
 */
#include "data/tables/COMMON_NOTIFICATION_INFO.h"
#include "model/player/PushOptionContainer.h"
#include "net/SessionFixture.h"
#include "net/answer/INFO_ENVIRONMENT.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_ENVIRONMENT.h"
#include "platform/login/CorvaneLoginManager.h"
#include "requests/Session.h"
#include "tools/TableWriter.h"
#include "ui/messages/MessageBox.h"

namespace game {
namespace {

struct PushOptions : SessionFixture {};

TEST_F(PushOptions, ReachTheServerAsTheyAreSwitched) {
    using Options = std::vector<int>;
    struct Case {
        Options before;
        int option;
        bool on;
        Options after;
        bool isConfirmed = false;
    };
    // Option 1 stands for the whole group and replaces single ones: {2, 5} becomes {1}. Switching
    // 2 off while 1 is on leaves the rest of the table one by one, {5, 7, 9}. Only switching 1 or
    // switching 9 on brings up a message box here.
    const Case cases[] = {
        {{2, 5}, 1, true, {1}, true}, {{1}, 1, false, {}, true}, {{1}, 2, false, {5, 7, 9}},   {{2, 5}, 5, false, {2}},
        {{2, 5}, 7, true, {2, 5, 7}}, {{2}, 2, true, {2}},       {{2}, 9, true, {2, 9}, true},
    };
    LoadSample<COMMON_NOTIFICATION_INFO>("[OPTION]\nOPTION GROUP\n1 0\n2 0\n5 0\n7 0\n9 0\n");
    CorvaneLoginManager::SetAgreesToAdverts(false);
    Connect();
    SendHandle::SendGS_LOGIN_REQ();
    ASSERT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    const auto options = PushOptionContainer::New();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.option);
        // A box left by the case before would count for this one.
        MessageBox::RemoveAll();
        const auto bytes =
            ToBytes(answer::INFO_ENVIRONMENT{.PushOption = answer::INFO_PUSHOPTION{.ActivePushOption = c.before}});
        options->SetData(*Open<proto::INFO_ENVIRONMENT>(bytes));
        options->ChangePushOption(c.option, c.on);
        EXPECT_EQ(options->GetPushOptionList(), c.after);
        const auto* const asked = Asked<proto::GS_USER_ENVIRONMENT_UPDATE_REQ>();
        ASSERT_TRUE(asked);
        const auto sent = asked->ActivePushOption()->ActivePushOption();
        EXPECT_EQ(Options(sent.begin(), sent.end()), c.after);
        EXPECT_EQ(MessageBox::Exists(), c.isConfirmed);
    }
    // The next login adds adverts for a player who agrees to them, but not after he has refused them.
    for (const bool agrees : {true, false}) {
        options->ChangePushOption(9, agrees);
        options->SetData(*Open<proto::INFO_ENVIRONMENT>(ToBytes(answer::INFO_ENVIRONMENT{})));
        EXPECT_EQ(options->GetPushOptionList(), agrees ? Options{9} : Options{});
    }
    MessageBox::RemoveAll();
    // The sample table is shared, so it must not outlive this test.
    COMMON_NOTIFICATION_INFO::DestroyInstance();
}

}  // namespace
}  // namespace game
