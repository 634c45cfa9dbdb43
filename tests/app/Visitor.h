// Plays on the small game server without a client, so that hours pass at once.
//     Visitor player(1'700'000'000);
//     player.Wait(60 * 60);
//     EXPECT_TRUE(player.Does(request::GS_GUILD_JOIN_REQ{.GuildID = guild}));
#pragma once
#include <list>
#include <optional>
#include <span>
#include <vector>

#include "net/Error.h"
#include "net/messages/Request.h"
#include "net/proto/ID_ERROR.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_LOGIN.h"
#include "net/request/GS_PRODUCT.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_USER.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/Faults.h"
#include "peer/GameAnswers.h"
#include "peer/player/Accounts.h"
#include "peer/shop/Payments.h"

namespace game {

class Visitor {
public:
    static constexpr ObjID kRifleman{EnumCategory::Soldier, 1};

    // The player first logs in at `seconds` since 1970. The server keeps his data in `folder`; without one, only as
    // long as this object exists.
    explicit Visitor(std::int64_t seconds, std::string folder = {}) : m_start(seconds), m_diary(std::move(folder)) {
        Wait(0);
        Come();
    }
    ~Visitor() { peer::SetNow({}); }

    void Wait(std::int64_t seconds) { peer::SetNow((m_start + (m_seconds += seconds)) * 1'000); }
    std::int64_t Seconds() const { return m_seconds; }  // since the first login
    void Come() {                                       // logs in, also a second time
        m_connections.emplace_back(m_world);
        Does(request::GS_LOGIN_REQ{.AccountNo = 1, .AuthKey = m_accounts.Issue({1, 1001})});
    }
    void Train(int soldiers) {
        Does(request::GS_BUILDING_PRODUCT_REQ{.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::BARRACK, 200),
                                              .ProductID = static_cast<std::int64_t>(kRifleman.ContentID()),
                                              .ProductCount = soldiers});
        Wait(60 + soldiers);
        Does(request::GS_USER_PING_REQ{});
    }
    void Buy(std::string_view product) {  // for money
        Does(request::GS_PRODUCT_PURCHASE_REQ{.PaymentKey = m_payments.Pay(1001, product)});
    }
    void LeadSoldiers() {  // 20 with the second squad, all others with the first
        Does(request::GS_SQUAD_AUTO_REQ{
            .RegisterSquads = {
                {.SquadID = ObjID(EnumCategory::Squad, 0, 2), .SquadUnits = {kRifleman.ModValue1(20)}},
                {.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {kRifleman.ModValue1(1'000)}}}});
    }
    template <class Request>
    std::optional<std::vector<peer::Answer>> Does(const Request& request) {  // none: refused
        return Does(request, m_connections.back());
    }
    template <class Request>
    proto::Error WhyNot(const Request& request) {  // E_SUCCCEED: not refused
        const auto answers = m_connections.back().To(Request::kProtocol, 1001, ToBytes(request));
        const bool isRefused = answers && !answers->empty() && answers->front().protocol == ePACKET_ID::ID_ERROR_ACK;
        return static_cast<proto::Error>(isRefused ? int{Open<proto::ID_ERROR_ACK>(answers->front().message)->ErrorNo()}
                                                   : 0);
    }
    template <class Request>
    void DidOnce(const Request& request) {  // an order from a time when the server didn't refuse it
        m_diary.Add(1001, {peer::NowMS(), Request::kProtocol, ToBytes(request)});
    }
    void Send(ePACKET_ID request, std::span<const std::uint8_t> message) {
        m_connections.back().To(request, 1001, message);
    }
    template <class Request>
    bool DidBefore(const Request& request) {  // the request comes late, over the player's first connection
        return Does(request, m_connections.front()).has_value();
    }

private:
    template <class Request>
    static std::optional<std::vector<peer::Answer>> Does(const Request& request, peer::GameAnswers& server) {
        auto answers = server.To(Request::kProtocol, 1001, ToBytes(request));
        const bool isDone = answers && !answers->empty() && answers->front().protocol != ePACKET_ID::ID_ERROR_ACK;
        return isDone ? std::move(answers) : std::nullopt;
    }

    std::int64_t m_start, m_seconds = 0;
    peer::Accounts m_accounts;
    peer::Payments m_payments;
    peer::Faults m_faults{{}, {}};
    peer::Diary m_diary;
    peer::GameWorld m_world{m_accounts, m_payments, m_faults, m_start, m_diary, true, false, {}};
    std::list<peer::GameAnswers> m_connections;
};

}  // namespace game
