// The requests of this connection that wait for their answers. Each has a number, so that a window knows which answer
// is its own. The server answers requests of one kind in the order in which they were sent.
#pragma once
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

class OpenRequests {
public:
    // Longer than any silence after which the connection still lives (NetPingChecker.h): such an answer never comes.
    static constexpr double kLongestWait = 40;

    void Add(ePACKET_ID request);
    void End(ePACKET_ID answer);            // the oldest request with this answer has it now
    void EndDelivery() { m_answered = 0; }  // all receivers have heard it
    void PassTime(double seconds);          // forgets what has waited for too long
    void Clear();

    int Latest(ePACKET_ID answer) const;  // the number of the latest request that waits for this answer; 0: none
    bool Waits(int number) const;
    int Answered() const { return m_answered; }  // whose answer is being delivered; 0: nobody's, as for notices

private:
    struct Request {
        int number;
        ePACKET_ID answer;
        double seconds = 0;
    };

    std::vector<Request> m_waiting;  // the latest last
    int m_last = 0, m_answered = 0;
};

}  // namespace game
