// What the game server answers: the way from the login into the game, for a player who owns little.
#pragma once
#include <cstdint>
#include <map>
#include <mutex>
#include <span>
#include <vector>

#include "Accounts.h"
#include "Arena.h"
#include "Bag.h"
#include "Barrack.h"
#include "ChatPartner.h"
#include "EventBoard.h"
#include "Faults.h"
#include "FieldLife.h"
#include "GuildHall.h"
#include "HeroCamp.h"
#include "Laboratory.h"
#include "MissionBook.h"
#include "Payments.h"
#include "PostOffice.h"
#include "ShootingRange.h"
#include "net/ePACKET_ID.h"
#include "net/messages/LoaderGroup.h"

namespace peer {

struct Answer {
    game::ePACKET_ID protocol;
    std::vector<std::uint8_t> message;
};
Answer Refusal(game::ePACKET_ID answer, int error);  // names the answer that will not come

struct GameWorld {
    Accounts& accounts;
    Payments& payments;
    Faults& faults;
    std::int64_t startTime;  // seconds since 1970; another one makes clients start anew

    FieldLife& Field(std::int64_t userID);  // which goes on while its player is away
    std::mutex mutex{};
    std::map<std::int64_t, FieldLife> fields{};
};

// One client.
class GameAnswers {
public:
    explicit GameAnswers(GameWorld& world) : m_world(world) {}

    // Nothing at all: no server would go on with such a client.
    std::optional<std::vector<Answer>> To(game::ePACKET_ID request, std::int64_t userID,
                                          std::span<const std::uint8_t> message);

private:
    template <class Ack, class Request>
    Answer Login(std::int64_t userID, const Request& request);
    template <class Request>
    Answer Purchase(const Request& request);
    template <class ID>
    Answer Result(const ID& march, bool isWon, std::int64_t checkSum);
    std::vector<Answer> PlayerData(game::eLoaderGroup::ENUM group);
    std::int64_t GameTimeMS() const;

    GameWorld& m_world;
    std::optional<Account> m_account;      // once it has logged in
    std::optional<ChatPartner> m_partner;  // as well
    std::optional<PostOffice> m_post;
    Arena m_arena;
    Barrack m_barrack;
    EventBoard m_events;
    Laboratory m_laboratory;
    ShootingRange m_range;
    GuildHall m_guilds;
    HeroCamp m_camp;
    Bag m_bag;
    MissionBook m_missions;
    FieldLife* m_field = nullptr;  // then, too
    bool m_isUntaught = false;     // he has yet to go through his first tutorial
};

}  // namespace peer
