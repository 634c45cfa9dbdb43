// Tests the small game server itself, not the game that is played on it.
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <thread>

#include "app/Visitor.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/system/File.h"
#include "core/text/ByteText.h"
#include "net/messages/LoaderGroup.h"
#include "net/messages/Protocol.h"
#include "net/messages/Request.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_FIELD.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_LOGIN.h"
#include "peer/Diary.h"
#include "peer/GameServer.h"
#include "peer/shop/Payments.h"

namespace game {
namespace {

namespace http = boost::beast::http;
using boost::asio::ip::tcp;

// Talks to a game server in the same process over real loopback sockets and checks that it
// survives trouble. Caller is a bare connection that asks one plain HTTP question. Player puts a
// websocket on that same socket, logs in while it is constructed, sends framed requests with Ask
// and picks news of its march out of the stream with HearOfMarch. The last two tests go through
// Visitor instead. Between them the tests cover a lack of file descriptors, files cut off in the
// middle, requests with nothing in them and a saved game of another version.
struct Caller {
    void Call(const peer::GameServer& server) {
        socket.connect({boost::asio::ip::address_v4::loopback(), server.Port()});
    }
    bool IsAnswered() {  // reads the answer to its end
        // Without this limit a silent server would block recv, and with it the test, for ever.
        const timeval patience{.tv_sec = 5, .tv_usec = 0};
        EXPECT_EQ(setsockopt(socket.native_handle(), SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience), 0);
        http::write(socket, http::request<http::string_body>(http::verb::get, "/", 11));
        char letter = 0;
        // One byte is enough. A closed connection gives 0 and a timeout -1, so both count as no
        // answer.
        const bool isAnswered = ::recv(socket.native_handle(), &letter, 1, 0) == 1;
        while (::recv(socket.native_handle(), &letter, 1, 0) > 0) {
        }
        return isAnswered;
    }
    // Must stand before the socket, which is built on it and has to be destroyed first.
    boost::asio::io_context io;
    tcp::socket socket{io, tcp::v4()};
};

TEST(GameServer, TakesPlayersAgainAfterItRanOutOfFiles) {
#if __has_feature(address_sanitizer)
    GTEST_SKIP() << "sanitizers look at objects through a pipe, which takes files, too";
#endif
    const peer::GameServer server;
    // Each opens its socket here, before the limit falls, so calling later needs no new descriptor
    // on this side.
    Caller first, second, third;
    first.Call(server);
    ASSERT_TRUE(first.IsAnswered());
    rlimit before{};
    ASSERT_EQ(getrlimit(RLIMIT_NOFILE, &before), 0);
    // Only the soft limit drops to 0. The hard one stays, or the process might not be allowed to
    // raise it again.
    const rlimit none{0, before.rlim_max};
    ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &none), 0);
    second.Call(server);  // the server already has a file descriptor for this one
    // This succeeds before the server accepts it, as the kernel completes connections that wait in
    // the listen queue.
    third.Call(server);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));  // meanwhile the server tries to accept the third
    ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &before), 0);
    EXPECT_TRUE(third.IsAnswered());
}

struct Player : Caller {
    explicit Player(peer::GameServer& server) {
        Call(server);
        stream.handshake("localhost", "/");
        stream.binary(true);
        // User 7 is also the one whose file and diary the test of cut files looks at.
        Ask(request::GS_LOGIN_REQ{.AccountNo = 1, .AuthKey = server.Accounts().Issue({.accountNo = 1, .userID = 7})});
        Ask(request::GS_BASE_INFOEX_REQ{.Group = static_cast<int>(eLoaderGroup::ENUM::Etc)});
    }
    template <class Request>
    void Ask(const Request& request) {
        // A request starts with two 64-bit numbers, 16 bytes, while the messages that come back
        // have a header of only 8.
        const std::int64_t head[] = {static_cast<std::int64_t>(Request::kProtocol), 7};
        std::vector<std::uint8_t> frame(sizeof head);
        std::memcpy(frame.data(), head, sizeof head);
        const auto message = ToBytes(request);
        frame.insert(frame.end(), message.begin(), message.end());
        stream.write(boost::asio::buffer(frame));
    }
    std::optional<EnumFieldTaskState> HearOfMarch() {  // skips other messages; none: nothing came for too long
        constexpr std::size_t kHeader = 8;
        constexpr auto kPatience = std::chrono::seconds(5);
        // Reading appends to the buffer, so without clearing it the next round would look at the
        // old message again.
        for (buffer.clear();; buffer.clear()) {
            std::size_t size = 0;
            stream.async_read(buffer, [&](const auto&, std::size_t read) { size = read; });
            // A context that ran out of work stays stopped, and run_for would then return at once
            // without reading.
            io.restart();
            io.run_for(kPatience);
            // The size is still 0 if the time ran out. A bare header holds no message either.
            if (size <= kHeader) return {};
            const auto* const data = static_cast<const std::uint8_t*>(buffer.data().data());
            const std::span message(data + kHeader, buffer.size() - kHeader);
            const auto protocol = static_cast<ePACKET_ID>(proto::ReadNumber<std::int32_t>(data));
            if (protocol != ePACKET_ID::GS_FIELD_TASK_UPDATE_NFY) continue;
            // The task is a message of its own inside the bytes of the outer one, so it is opened
            // in a second step.
            const auto& march = Open<proto::GS_FIELD_TASK_UPDATE_NFY>(message)->CompFieldTaskInfos();
            const auto* const task = Open<proto::INFO_FIELD_TASK>({march.begin(), march.end()});
            id = task->GameObjID();
            return static_cast<EnumFieldTaskState>(task->State());
        }
    }
    boost::beast::websocket::stream<tcp::socket&> stream{socket};
    boost::beast::flat_buffer buffer;
    ObjID id;  // of the player's march
};

TEST(GameServer, TellsAPlayerWhatHappensThoughHeAsksForNothing) {
    peer::GameServer server;
    Player player(server);
    player.Ask(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::IsleUser, 1, 1),
                                                 .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                 .Squads = {ObjID(EnumCategory::Squad, 0, 1)}});
    ASSERT_EQ(player.HearOfMarch(), EnumFieldTaskState::GoToTarget);
    player.Ask(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = player.id});  // so that the squad is home at once
    ASSERT_EQ(player.HearOfMarch(), EnumFieldTaskState::ComebackHome);
    // Nothing was asked since the last news, so this arrives only if the server sends it of its
    // own accord.
    EXPECT_EQ(player.HearOfMarch(), EnumFieldTaskState::Finish);
}

TEST(GameServer, GoesOnAfterAKillHasCutOffWhatItWrote) {
    for (const std::string cut : {"17000", "paid 0f1e gold.500", "1700000000000 2100 x0c"}) {
        SCOPED_TRACE(cut);
        const std::string folder = testing::TempDir() + "/" + cut;
        // The name carries the present version, unlike the old file in the Diary test below.
        const std::string game = "/player-7." + std::to_string(peer::Diary::kVersion);
        for (const std::string& file : {std::string("/accounts"), std::string("/payments"), game})
            ASSERT_TRUE(WriteFile(folder + file, cut));
        peer::GameServer server({.folder = folder});
        Player player(server);
        player.Ask(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::IsleUser, 1, 1),
                                                     .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                     .Squads = {ObjID(EnumCategory::Squad, 0, 1)}});
        ASSERT_EQ(player.HearOfMarch(), EnumFieldTaskState::GoToTarget);
        // A second diary reads the folder while the server still runs, so the deed must be on disk
        // by now and readable behind the cut text.
        const auto deeds = peer::Diary(folder).Of(7);
        EXPECT_TRUE(!deeds.empty() && deeds.back().request == ePACKET_ID::GS_FIELD_TASK_CREATE_REQ);
        std::string product;
        const std::string key = server.Payments().Pay(7, "gold.500");
        EXPECT_EQ(server.Payments().Give(key, 7, product), peer::Payments::Outcome::Given);
    }
}

TEST(GameServer, OutlivesRequestsThatLeaveOutEverything) {
    // All four macros yield the bare enumerator, so the list takes in every entry of Answers.def,
    // whatever its kind.
    static constexpr ePACKET_ID kRequests[] = {
#define ANSWER(name) ePACKET_ID::name,
#define QUESTION ANSWER
#define ANSWER_ALWAYS ANSWER
#define QUESTION_ALWAYS ANSWER
#include "peer/Answers.def"
#undef ANSWER
#undef QUESTION
#undef ANSWER_ALWAYS
#undef QUESTION_ALWAYS
    };
    static constexpr std::uint8_t kNothing[] = {8, 0, 0, 0, 4, 0, 4, 0, 4, 0, 0, 0};
    for (const int guild : {0, 1}) {
        Visitor player(1'700'000'000);
        for (const ePACKET_ID request : kRequests) {
            SCOPED_TRACE(EnumText(request));
            // Joins before each request, as the one before may have ended the membership.
            if (guild != 0) player.Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, guild)});
            player.Send(request, kNothing);
            // A ping after each request ties a failure to the request named in the trace.
            ASSERT_TRUE(player.Does(request::GS_USER_PING_REQ{}));
        }
        player.Come();
        EXPECT_TRUE(player.Does(request::GS_USER_PING_REQ{}));
    }
}

TEST(Diary, BeginsAGameOfAnotherVersionAnewAndKeepsIt) {
    const std::string folder = testing::TempDir() + "/games", old = folder + "/player-1001", deed = "17000 2100 x0c\n";
    ASSERT_TRUE(WriteFile(old, deed));
    // Each call starts the game with a new Visitor on the same folder, so the second one finds
    // what the first has left.
    const auto isTold = [&] {
        const auto started = Visitor(1'700'000'000, folder).Does(request::GS_BASE_GAMESTART_REQ{});
        const auto& notices = Open<proto::GS_BASE_GAMESTART_ACK>(started->front().message)->NoticeInfos();
        return Util::GetString(notices[0].Message()).find("begin anew") != std::string::npos;
    };
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold()) << "from now on it goes on";
    // The new game must go elsewhere and leave the old file as it was, byte for byte.
    EXPECT_EQ(*ReadFile(old), deed);
}

}  // namespace
}  // namespace game
