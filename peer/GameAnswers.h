// One client at the game server: his login, then what OnRequest answers to the player.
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

    // Nothing at all: no server would go on with such a client.
    std::optional<Answers> To(game::ePACKET_ID request, std::int64_t userID, std::span<const std::uint8_t> message);
    Answers News();  // what has happened to him since he was last told something

private:
    std::optional<Answers> ToVerified(game::ePACKET_ID request, std::int64_t userID,
                                      std::span<const std::uint8_t> message);
    template <class Ack, class Request>
    Answer Login(std::int64_t userID, const Request& request);

    GameWorld& m_world;
    std::unique_ptr<Player> m_player;  // once he has logged in
};

}  // namespace peer
