/*
 * Logs in to the fixture's server, loads the player's data group by group, and checks what reaches
 * User, Global and the login variables. The login has to be finished before data is asked for.
 * Texts given to the server's fault list make it answer wrongly, and the tests then look at how
 * the loader ends, which message box is open and whether the login key is kept. The last test
 * needs no server and calls the answer's handler itself.
 */
#include "core/EnumNames.h"
#include "core/time/GameTimer.h"
#include "handlers/OnRecvHandle.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/loading/NetGameDataLoader.h"
#include "model/player/ContentStateManager.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/SystemNoticeContainer.h"
#include "model/player/UserBaseData.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/SessionFixture.h"
#include "requests/Session.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {
namespace {

using Group = NetGameDataLoader::Group;

// The login variables, the player's data and the message boxes are shared by the whole program, so
// they are reset before each test. Open boxes are also removed afterwards.
struct EnterGame : SessionFixture {
    EnterGame() {
        RuntimeData::ResetLoginVariables();
        User::DestroyInstance();
        Global::DestroyInstance();
        MessageBox::RemoveAll();
    }
    ~EnterGame() override { MessageBox::RemoveAll(); }

    void Login() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Until([] { return RuntimeData::GameServerLogined; }));
    }
    NetGameDataLoader& Loader() { return NetGameDataLoader::Instance(); }
    static bool MustRestart() { return MessageBox::Exists(MessageBoxDefine::MSGID_NOTIFYTORESTART); }
};

TEST_F(EnterGame, BringsThePlayerHisData) {
    // Copied before the login, because the server's answer puts a new key in its place.
    const std::string key = LocalData::AuthEncryptKey;
    Login();
    EXPECT_NE(LocalData::AuthEncryptKey.Value(), key);
    EXPECT_TRUE(LocalData::ShouldRelogin);
    EXPECT_EQ(RuntimeData::CurrServerID(), 1);
    EXPECT_EQ(User::Instance().LoginGameTimeMS, GameTimer::Now().count());

    Loader().RequestAllNetGameData();
    EXPECT_EQ(Loader().GetLoaderGroupState(Group::Etc), 0);
    ASSERT_TRUE(Until([&] { return Loader().IsLoadedAll(); }));
    EXPECT_EQ(Loader().GetTotalLoadingRate(), 1);
    EXPECT_EQ(User::UserName(), "Player7");
    EXPECT_EQ(User::UserLevel(), 3);
    EXPECT_EQ(User::Instance().PosX, 120);
    EXPECT_EQ(User::ResourcePointContainer().GetAmount(EnumResourcePoint::Food), 12'000);
    EXPECT_TRUE(Global::ContentStateManager().GetContentStateActive(EnumContentState::GLOBAL_PVP));

    SendHandle::SendGS_BASE_GAMESTART_REQ();
    EXPECT_TRUE(Until([] { return RuntimeData::NetDataStateInfo.GameStarted; }));
    EXPECT_GT(User::Instance().UserCreateTime, 0);
    // The rank may come later than the start of the game, so it gets a wait of its own.
    EXPECT_TRUE(Until([] { return User::UserBaseData().Rank == 1; })) << "his salary waits from the start";
    EXPECT_EQ(User::SystemNoticeContainer().GetShownNoticeList(NOTICE_TYPE::ROLLING).size(), 1u);
}

TEST_F(EnterGame, EndsWhateverTheServerSends) {
    struct Case {
        const char* fault;
        bool loaded;
        const char* failed;
    };
    // Unknown content and a group sent twice do no harm. A known content that fails is named,
    // while a group that can't be unpacked fails before any content can be blamed, so the name
    // stays at __MAX.
    const Case cases[] = {
        {"content:60", true, "__MAX"},  // content that only a newer server has
        {"group-twice:4", true, "__MAX"}, {"content:8", false, "CommanderPreset"},
        {"gzip-broken", false, "__MAX"},  {"gzip-bomb", false, "__MAX"},
    };
    Login();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.fault);
        // A restart box from the round before would make MustRestart true for a fault that does no
        // harm.
        MessageBox::RemoveAll();
        ASSERT_TRUE(server.Faults().Add(c.fault));
        Loader().RequestAllNetGameData();
        // Waits for either end, so a load that fails stops the wait as well as one that succeeds.
        EXPECT_TRUE(Until([&] { return Loader().IsLoadedAll() || Loader().FailedToLoad(); }));
        EXPECT_EQ(Loader().IsLoadedAll(), c.loaded);
        EXPECT_EQ(MustRestart(), !c.loaded);
        EXPECT_EQ(EnumText(Loader().FailedUserContentID()), c.failed);
        session.Update();  // takes the groups that follow the one that failed
    }
    ASSERT_TRUE(server.Faults().Add("group-missing:3"));
    Loader().RequestAllNetGameData();
    // Guild is the last group in the order, so the others have had their turn by then. Four of
    // five groups give 0.8, and the loader still stands at Mission, the third one, which never
    // came.
    EXPECT_TRUE(Until([&] { return Loader().IsLoaded(Group::Guild); }));
    EXPECT_FLOAT_EQ(Loader().GetTotalLoadingRate(), 0.8f);
    EXPECT_EQ(Loader().GetCurrentLoaderGroup(), Group::Mission);
}

TEST_F(EnterGame, AlsoAsksForOneGroupAfterTheOther) {
    Login();
    std::vector<Group> order;
    // The request is repeated until the loader says it has finished. It returns the same group
    // many times while that one is loading, so only changes are written down.
    EXPECT_TRUE(Until([&] {
        const Group group = Loader().RequestNetGameData();
        if (order.empty() || order.back() != group) order.push_back(group);
        return group == Group::__FINISHED;
    }));
    EXPECT_EQ(order, (std::vector{Group::Building, Group::Inventory, Group::Mission, Group::Etc, Group::Guild,
                                  Group::__FINISHED}));
    EXPECT_EQ(User::UserLevel(), 3);
}

TEST_F(EnterGame, KeepsTheKeyUnlessTheLoginWasRefused) {
    struct Case {
        const char* fault;
        bool keepsKey, createsCharacter;
    };
    const Case cases[] = {
        {"error:GS_LOGIN_REQ:1001", true, true},
        {"error:GS_LOGIN_REQ:1005", false, false},
        {"restarted", false, false},
    };
    Login();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.fault);
        // Each round needs a clean start: a character flag left from the first case would end the
        // wait at once, and a refused login has emptied the key.
        RuntimeData::ResetLoginVariables();
        LocalData::AuthEncryptKey = server.Accounts().Issue({.accountNo = 1, .userID = 7});
        ASSERT_TRUE(server.Faults().Add(c.fault));
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(
            Until([&] { return RuntimeData::ShouldCreateCharacter || LocalData::AuthEncryptKey.Value().empty(); }));
        EXPECT_EQ(!LocalData::AuthEncryptKey.Value().empty(), c.keepsKey);
        EXPECT_EQ(RuntimeData::ShouldCreateCharacter, c.createsCharacter);
    }
}

TEST_F(EnterGame, MovesToAnotherServerWhenAnErrorSaysNothing) {
    // Hands the handler an error without an answer and tells whether the key was emptied, which is
    // the sign of the move to another server.
    const auto answer = [](proto::Error code) {
        const IPACKET_ERROR error{.code = static_cast<std::int32_t>(code), .desc = "3 days"};
        OnRecvHandle::GS_TRANS_SERVER_DIRECT_ACK(nullptr, &error);
        return LocalData::AuthEncryptKey.Value().empty();
    };
    EXPECT_FALSE(answer(proto::Error::E_TRANS_SERVER_FAIL_BIRTH_INTERVAL));
    EXPECT_FALSE(answer(proto::Error::E_SERVER_LOGIC));
    // This has to be the last call, since the key isn't filled again and every later call would
    // also find it empty.
    EXPECT_TRUE(answer(proto::Error::E_SUCCCEED));
}

}  // namespace
}  // namespace game
