// One function for each request of a player that Answers.def lists. It does what the player asks for, and returns
// messages that say what has changed. Without any messages, the request is refused.
#pragma once
#include <exception>
#include <span>

#include "peer/Answer.h"

namespace game::proto {
#define ANSWER(name) struct name;
#define QUESTION ANSWER
#define ANSWER_ALWAYS ANSWER
#define QUESTION_ALWAYS ANSWER
#include "peer/Answers.def"
}  // namespace game::proto

namespace peer {
struct GameWorld;
struct Player;

struct OnRequest {
#undef ANSWER
#define ANSWER(name) static Answers name(Player& me, const game::proto::name& asked);
#include "peer/Answers.def"
#undef ANSWER
#undef QUESTION
#undef ANSWER_ALWAYS
#undef QUESTION_ALWAYS
};

Answers AnswerTo(Player& me, game::ePACKET_ID request, std::span<const std::uint8_t> message);  // or a refusal
Answers Refuse(Player& me, game::ePACKET_ID request, bool isKnown = true);
void LogFailure(const GameWorld& world, game::ePACKET_ID request, const std::exception& failure);
bool IsWorthKeeping(game::ePACKET_ID request, const Answers& answers);  // whether the diary should keep it

}  // namespace peer
