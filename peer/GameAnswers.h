// Answers one client of the game server: handles the login itself, and passes later requests on to OnRequest.
//     GameAnswers answers(world);
//     const auto answer = answers.To(request, userID, message);
#pragma once
#include <memory>
#include <optional>
#include <span>

#include "peer/Answer.h"
#include "peer/GameWorld.h"

namespace peer {
struct Player;

class GameAnswers {
public:
    explicit GameAnswers(GameWorld& world);
    ~GameAnswers();

    // None: no server would go on with such a client, so the connection ends.
    std::optional<Answers> To(game::ePACKET_ID request, std::int64_t userID, std::span<const std::uint8_t> message);
    Answers News();  // what has happened to the player since the last answer

private:
    std::optional<Answers> ToVerified(game::ePACKET_ID request, std::int64_t userID,
                                      std::span<const std::uint8_t> message);
    template <class Ack, class Request>
    Answer Login(std::int64_t userID, const Request& request);

    GameWorld& m_world;
    std::unique_ptr<Player> m_player;  // null before the login
};

}  // namespace peer
