/*
 * Passes a player's request to the function that answers it, found by packet ID in a table.
 * AnswerTo runs that function; an empty result or an exception leads to Refuse, which builds an
 * error for the matching ACK. The purse's hasTooLittle carries one possible reason from the
 * function to Refuse. IsWorthKeeping judges the answers for the diary.
 */
#include "peer/OnRequest.h"

#include <unordered_map>

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "net/Error.h"
#include "net/messages/Protocol.h"
#include "peer/Clock.h"
#include "peer/Player.h"
#include "peer/Refusals.h"
#include "peer/items/Purse.h"

namespace peer {

using namespace game;

struct Known {
    Answers (*answer)(Player& me, const void* message);
    bool isKept = true, isAlways = false;
};
// Answers.def expands here to one entry per request. The packet ID and the message struct share a
// name, so each entry casts to the struct that belongs to its ID.
static const std::unordered_map<ePACKET_ID, Known> kKnown = {
#define CALL(name) \
    [](Player& me, const void* message) { return OnRequest::name(me, *static_cast<const proto::name*>(message)); }
#define ANSWER(name) {ePACKET_ID::name, {CALL(name)}},
#define QUESTION(name) {ePACKET_ID::name, {CALL(name), false}},
#define ANSWER_ALWAYS(name) {ePACKET_ID::name, {CALL(name), true, true}},
#define QUESTION_ALWAYS(name) {ePACKET_ID::name, {CALL(name), false, true}},
#include "peer/Answers.def"
};

Answers AnswerTo(Player& me, ePACKET_ID request, std::span<const std::uint8_t> message) {
    // Cleared first, or what an earlier request left here would explain the refusal of this one.
    me.purse->hasTooLittle = false;
    const auto known = kKnown.find(request);
    // A world that doesn't refuse only runs the requests marked as ALWAYS.
    const bool isKnown = known != kKnown.end() && (known->second.isAlways || me.world.refuses);
    Answers answers;
    try {
        if (isKnown) answers = known->second.answer(me, Root(message));
    } catch (const std::exception& failure) {
        LogFailure(me.world, request, failure);
    }
    return answers.empty() ? Refuse(me, request, isKnown) : answers;
}

void LogFailure(const GameWorld& world, ePACKET_ID request, const std::exception& failure) {
    if (world.log) world.log("failed: " + std::string(EnumText(request)) + ": " + failure.what());
}

// Refuses the request. Its button would stay dead without any answer, since the client waits for one.
Answers Refuse(Player& me, ePACKET_ID request, bool isKnown) {
    std::string name(EnumText(request));
    if (me.world.log && !IsPast()) me.world.log((isKnown ? "refused: " : "unknown request: ") + name);
    if (!me.world.refuses || !name.ends_with("REQ")) return {};
    // GS_USER_PING_REQ becomes GS_USER_PING_ACK. If no such ID exists, the result is empty.
    const auto answer = ParseEnum<ePACKET_ID>(name.replace(name.size() - 3, 3, "ACK"));
    // The order matters: an unknown request has run nothing, so only a known one gets a reason
    // from the purse or the request.
    const auto why = !isKnown                 ? proto::Error::E_SERVER_PROTOCOL_BLOCK
                     : me.purse->hasTooLittle ? proto::Error::E_BUILDING_CONSUMPTIONS
                                              : ReasonToRefuse(request);
    return answer ? Answers{Refusal(*answer, static_cast<int>(why))} : Answers();
}

bool IsWorthKeeping(ePACKET_ID request, const Answers& answers) {
    if (answers.empty() || answers[0].protocol == ePACKET_ID::ID_ERROR_ACK) return false;
    // A ping is only worth keeping if it has brought something, such as troops that come home.
    if (request == ePACKET_ID::GS_USER_PING_REQ) return answers.size() > 1;
    // Throws for a request that the table doesn't have.
    return kKnown.at(request).isKept;
}

}  // namespace peer
