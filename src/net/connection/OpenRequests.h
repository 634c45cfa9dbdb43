// The requests of this connection that wait for their answers. Each has a number, so that a window knows which answer
// is its own: the server answers requests of one kind in the order in which they were sent. In the game, a request that
// costs the player something leaves only once while it waits, because the server would charge him twice.
#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

enum class SendRule {
    Always,
    OnceEach,          // an equal request is refused while one waits, but not an order for something else
    OnceBehindScreen,  // any other of its kind is refused, and a screen blocks the player's touches
};
SendRule SendRuleOf(ePACKET_ID request);  // the lists in NetGameRules.cpp

class OpenRequests {
public:
    // Longer than any silence after which the connection still lives (NetPingChecker.h): such an answer never comes.
    static constexpr double kLongestWait = 40;
    static constexpr double kLongestBlock = 10;  // after so many seconds the player may go on with something else

    bool Add(ePACKET_ID request, std::span<const std::uint8_t> bytes = {});  // false: it must not leave
    void End(ePACKET_ID answer);             // the oldest request with this answer has it now
    void EndDelivery() { m_answered = {}; }  // all receivers have heard it
    void PassTime(double seconds);           // forgets what has waited for too long
    void Clear();

    int Last() const { return m_last; }   // the number of the latest request, which may have been answered
    int Latest(ePACKET_ID answer) const;  // the number of the latest request that waits for this answer; 0: none
    bool Waits(int number) const;
    bool Waits(int first, int last) const;  // any request with one of these numbers
    bool Waits(ePACKET_ID request) const;
    bool BlocksTouches() const;
    // To be called when the player repeats an order whose request still waits. If that request blocked his touches, it
    // does so again for a while: the screen tells him why nothing happens.
    void Remind(int number);

    // The request whose answer is being delivered: its number (0: there is none, as for notices), and how many seconds
    // ago it was sent.
    int Answered() const { return m_answered.number; }
    double AnsweredAfter() const;

private:
    struct Request {
        int number = 0;
        ePACKET_ID protocol{}, answer{};
        SendRule rule{};
        std::size_t content = 0;             // a hash, only for OnceEach
        double sentAt = 0;                   // on the steady clock
        double seconds = 0;                  // that the client has waited, without those that the phone slept
        double blocksUntil = kLongestBlock;  // counted like `seconds`
    };

    std::vector<Request> m_waiting;  // the latest last
    Request m_answered;
    int m_last = 0;
};

}  // namespace game
