/*
 * Plays the game's server for each client that connects: it accepts the WebSocket, waits for a
 * frame, notes the request, lets GameAnswers answer it and sends each answer as a frame. Faults
 * ordered beforehand bend this path: Play drops the connection at chosen points, and Frames
 * delays, replaces, adds to or damages the answers. Listener owns what the connections share,
 * while a Client belongs to one connection and is listed as long as it lives. TellNews wakes the
 * waiting clients. One mutex guards the noted requests and the list of clients; accepting and
 * sending go under SendingMutex.
 */
#include "peer/GameServer.h"

#include <algorithm>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <mutex>
#include <set>

#include "core/system/File.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/ID_SYSTEM.h"
#include "net/messages/Protocol.h"
#include "net/messages/Record.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/Entrance.h"
#include "peer/GameAnswers.h"

namespace peer {

using namespace game;
using boost::asio::ip::tcp;
namespace http = boost::beast::http;
using Stream = boost::beast::websocket::stream<tcp::socket&>;
using Failure = boost::system::error_code;
using Bytes = std::vector<std::uint8_t>;

// In front of each request's message: eight bytes of packet ID, then eight of user ID. A shorter
// frame ends the connection.
static constexpr std::size_t kHeader = 16;

// Play and Frames pass some of these names to Take as plain strings, so a name changed here must
// be changed there too.
const std::vector<Faults::Kind> GameServer::kFaults = {
    {"refuse", "connections"},
    {"close-unheard", "the connection, and the request with it"},
    {"close-before", "the connection, before the answer"},
    {"close-after", "the connection, after the answer"},
    {"delay", "the answer, by VALUE milliseconds"},
    {"silent", "no answer"},
    {"pings-only", "no answer to anything else"},
    {"error", "the error VALUE instead of the answer"},
    {"short", "the answer, cut after VALUE bytes"},
    {"broken", "answers that are no messages"},
    {"system", "an announcement of the error VALUE after the answer"},
    {"refresh", "a notice after the answer that the player's data changed"},
    {"restarted", "the server seems to have started anew"},
    {"gzip-broken", "the player's data, damaged"},
    {"gzip-bomb", "the player's data, of monstrous size"},
    {"group-missing", "group VALUE of the player's data"},
    {"group-twice", "group VALUE of the player's data"},
    {"untaught", "a player without a character, who has yet to go through his first tutorial"},
    {"content", "an unexpected content VALUE in the player's data"},
};
static bool IsRequest(std::string_view name) {
    return ParseEnum<ePACKET_ID>(name).has_value();
}

// Clients see from this time whether the server has restarted since their last visit. A new server claims to have
// started five minutes ago: a used search takes that long to come back, and until then clients don't show when it does.
static std::int64_t StartTime(const std::string& folder) {
    const std::string file = folder + "/start-time";
    const auto known = folder.empty() ? Error("nothing is kept") : ReadFile(file);
    // A missing file and one that holds no number both lead to a new time, which then replaces the
    // file's content. At 1,700,000,000 seconds the new time is 1,699,999,700.
    if (const auto time = known ? ParseNumber<std::int64_t>(*known) : std::nullopt) return *time;
    const std::int64_t start = NowMS() / 1'000 - 300;
    if (!folder.empty()) WriteFile(file, std::to_string(start));
    return start;
}

// Returns the same folder. A kill may have cut off the last line of a file, and the next line would be lost with it, so
// such lines are removed: no client was told yet that the order was carried out.
static std::string WithoutCutLines(const std::string& folder) {
    // With an error code instead of an exception, an empty or missing folder just gives no files.
    std::error_code failure;
    for (const auto& file : std::filesystem::directory_iterator(folder, failure)) {
        // The file start-time must stay out of this list: it is written without a line break, so
        // it would be emptied.
        constexpr std::string_view kOfLines[] = {"accounts", "payments", "player-", "tokens"};
        const std::string name = file.path().filename();
        if (std::ranges::none_of(kOfLines, [&](auto begin) { return name.starts_with(begin); })) continue;
        const auto lines = ReadFile(file.path());
        // Without any line break rfind gives npos, and adding 1 wraps it to 0, so a file with
        // nothing but a cut line is emptied. In "a\nbc" the break is at 1, so the first 2 of 4
        // bytes stay.
        const std::size_t whole = lines ? lines->rfind('\n') + 1 : 0;
        if (lines && whole < lines->size()) std::filesystem::resize_file(file.path(), whole, failure);
    }
    return folder;
}

// The order of the members matters: world holds references to accounts, payments, faults and
// diary, so these are built before it and destroyed after it.
struct GameServer::Listener {
    explicit Listener(const Settings& settings)
        : accounts(settings.folder.empty() ? "" : settings.folder + "/accounts"),
          payments(settings.folder.empty() ? "" : settings.folder + "/payments"),
          diary(WithoutCutLines(settings.folder)),
          faults(kFaults, IsRequest),
          world{accounts,
                payments,
                faults,
                StartTime(settings.folder),
                diary,
                settings.refuses,
                settings.rewardsAttendance,
                settings.log},
          entrance(settings.port, faults, [this](auto& client, const auto& asked) { Serve(client, asked); }) {
        // Set last, when the mutex and the list of clients that TellNews uses exist.
        SetListener([this] { TellNews(); });
    }
    // This body runs before any member is destroyed, so the callback, which holds this, is
    // replaced while the members still exist.
    ~Listener() { SetListener({}); }

    // The server lists clients by address, so a Client can't be copied, and it enters and leaves
    // the list under the server's mutex.
    struct Client {
        Client(Listener& server, Entrance::Client& caller) : server(server), io(caller.io), stream(caller.socket) {
            const std::lock_guard lock(server.mutex);
            server.clients.insert(this);
        }
        ~Client() {
            const std::lock_guard lock(server.mutex);
            server.clients.erase(this);
        }
        Client(const Client&) = delete;
        Client& operator=(const Client&) = delete;

        Listener& server;
        boost::asio::io_context& io;
        Stream stream;
        bool hearsNews = false;  // set when time has passed: the client gets its news at once
    };

    // Players connect with a WebSocket.
    void Serve(Entrance::Client& caller, const Entrance::Request& asked) {
        Failure failure;
        // Plain HTTP gets an empty 404 in version 1.1. prepare_payload states the length 0, so
        // that the caller knows where the answer ends.
        if (!boost::beast::websocket::is_upgrade(asked)) {
            http::response<http::string_body> answer(http::status::not_found, 11);
            answer.prepare_payload();
            http::write(caller.socket, answer, failure);
            return;
        }
        Client client(*this, caller);
        {
            // Accepting writes the reply to the handshake, so it takes the same lock as Send.
            const std::lock_guard lock(SendingMutex());
            client.stream.accept(asked, failure);
        }
        if (!failure) Play(client);
    }
    static void Send(Stream& stream, const Bytes& frame, Failure& failure) {
        const std::lock_guard lock(SendingMutex());
        stream.binary(true);
        stream.write(boost::asio::buffer(frame), failure);
    }

    // Waits for a request, or for the end of the connection. Meanwhile the player hears at once what happens to him.
    static void Await(Client& client, GameAnswers& answers, boost::beast::flat_buffer& buffer, Failure& failure) {
        // Without the other clock, news is looked for after each 300 ms of quiet. With it, an hour
        // is long enough that TellNews is what normally wakes the client.
        const std::chrono::milliseconds interval =
            GoesByOther() ? std::chrono::hours(1) : std::chrono::milliseconds(300);
        bool hasCome = false;
        // The handler writes to local variables and the caller's buffer, so this method must not
        // return before it has run. That's why hasCome is the only way out of the loop.
        client.stream.async_read(buffer, [&](const Failure& how, std::size_t) { failure = how, hasCome = true; });
        while (!hasCome) {
            // A context that ran out of work stays stopped, and run_one_for would then return at
            // once without waiting.
            client.io.restart();
            const bool hasWaited = client.io.run_one_for(interval) == 0;
            if (hasCome) return;
            // Three things end a wait: the time is up, TellNews has set the flag, or a piece of
            // the request was read. Only the first two call for news; the exchange clears the
            // flag, so that one notice is served once.
            if (!std::exchange(client.hearsNews, false) && !hasWaited) continue;  // only a part of the request has come
            Failure ignored;                                                      // the pending read fails as well
            for (const Answer& each : answers.News()) Send(client.stream, Frame(each), ignored);
        }
    }

    void TellNews() {
        const std::lock_guard lock(mutex);
        // The lock keeps the clients in the list alive, since ~Client needs it too. The flag isn't
        // set here but posted, so that it changes within the client's own run_one_for, which also
        // wakes up by it.
        for (Client* const client : clients) boost::asio::post(client->io, [client] { client->hearsNews = true; });
    }

    // GameAnswers lives as long as the connection, so a new connection starts without a login. A
    // break leads to the closing handshake, while a failed read or a frame that is too short
    // returns without one.
    void Play(Client& client) {
        Stream& stream = client.stream;
        Failure failure;
        GameAnswers answers(world);
        for (boost::beast::flat_buffer buffer; !failure; buffer.clear()) {
            Await(client, answers, buffer, failure);
            // This pointer and the message below look into the buffer, so they hold only until it
            // is cleared for the next request.
            const auto* const data = static_cast<const std::uint8_t*>(buffer.data().data());
            if (failure || buffer.size() < kHeader) return;
            const auto request = static_cast<ePACKET_ID>(proto::ReadNumber<std::int64_t>(data));
            const auto userID = proto::ReadNumber<std::int64_t>(data + 8);
            const std::span message(data + kHeader, buffer.size() - kHeader);
            {
                // Noted before any fault can end the connection, so TakeRequests also tells of
                // requests that were left unheard. The bytes are copied, as the buffer is used
                // again.
                const std::lock_guard lock(mutex);
                requests.push_back({request, {message.begin(), message.end()}});
            }
            // Here nothing has been carried out yet. With close-before, further down, the request
            // was carried out and only its answer is lost.
            if (faults.Take("close-unheard", request)) break;
            const auto answer = answers.To(request, userID, message);
            if (!answer || faults.Take("close-before", request)) break;
            for (const Bytes& frame : Frames(request, *answer)) {
                if (!failure) Send(stream, frame, failure);
            }
            if (faults.Take("close-after", request)) break;
        }
        stream.close(boost::beast::websocket::close_code::normal, failure);
    }

    static Bytes Frame(const Answer& answer) {
        // The client reads only four of these eight bytes; the others may hold anything.
        const std::uint64_t head = static_cast<std::uint32_t>(answer.protocol) | 0xDEADBEEFull << 32;
        Bytes frame(sizeof head);
        // Copied in the machine's byte order: on a little-endian one, protocol 5 becomes 05 00 00
        // 00 EF BE AD DE, so the ID comes first.
        std::memcpy(frame.data(), &head, sizeof head);
        frame.insert(frame.end(), answer.message.begin(), answer.message.end());
        return frame;
    }
    // Frames for the answers, with all faults that were ordered for them.
    std::vector<Bytes> Frames(ePACKET_ID request, Answers answers) {
        std::vector<Bytes> frames;
        // The delay comes first, so it also holds up a request that then gets no answer.
        if (const auto ms = faults.Take("delay", request)) entrance.Wait(*ms);
        if (faults.Take("silent", request)) return frames;
        if (request != ePACKET_ID::GS_USER_PING_REQ && faults.Take("pings-only")) return frames;
        // One refusal replaces all answers and bears the protocol of the first. An empty list
        // offers no protocol, so it stays empty.
        if (const auto error = faults.Take("error", request); error && !answers.empty()) {
            answers = {Refusal(answers[0].protocol, *error)};
        }
        // Added after the error was handled, so the announcement and the notice below come in
        // addition to a refusal.
        if (const auto error = faults.Take("system", request)) {
            answers.push_back({ePACKET_ID::ID_SYSTEM_ACK, ToBytes(answer::ID_SYSTEM_ACK{.ErrorNo = *error})});
        }
        if (faults.Take("refresh", request)) {
            answers.push_back({ePACKET_ID::GS_BASE_INFO_REFRESH_NFY, ToBytes(answer::GS_BASE_INFO_REFRESH_NFY{})});
        }
        // Taken once, before the loop, so that one order applies to every frame of this request.
        const auto shortened = faults.Take("short", request);
        const bool broken = faults.Take("broken", request).has_value();
        for (Answer& answer : answers) {
            if (broken) std::ranges::fill(std::span(answer.message).first(4), std::uint8_t{0xFF});
            Bytes& frame = frames.emplace_back(Frame(answer));
            // The length counts the eight bytes of the head, and min keeps resize from adding
            // zeros: of a frame of 20 bytes, 10 leaves 10, and 100 leaves all 20.
            if (shortened) frame.resize(std::min<std::size_t>(frame.size(), *shortened));
        }
        return frames;
    }

    peer::Accounts accounts;
    peer::Payments payments;
    Diary diary;
    peer::Faults faults;
    GameWorld world;
    std::mutex mutex;
    std::vector<Request> requests;
    std::set<Client*> clients;
    Entrance entrance;  // stays last: clients use all members above until it is gone
};

GameServer::GameServer(const Settings& settings) : m_listener(new Listener(settings)) {}
GameServer::~GameServer() = default;

std::uint16_t GameServer::Port() const {
    return m_listener->entrance.Port();
}
Accounts& GameServer::Accounts() {
    return m_listener->accounts;
}
Payments& GameServer::Payments() {
    return m_listener->payments;
}
Faults& GameServer::Faults() {
    return m_listener->faults;
}
std::vector<GameServer::Request> GameServer::TakeRequests() {
    const std::lock_guard lock(m_listener->mutex);
    // Hands the list over and leaves an empty one under the same lock, so no request is lost or
    // told twice.
    return std::exchange(m_listener->requests, {});
}

}  // namespace peer
