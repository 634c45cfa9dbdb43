// Counts the bytes received and sent since the current interval of five seconds began.
#pragma once
#include <cstddef>

#include "engine/Frame.h"

namespace game {

class Traffic {
public:
    static constexpr double RefreshInterval = 5;

    void Update() {  // once a frame
        if (engine::frame().time - m_lastCheckTime >= RefreshInterval) Reset();
    }
    void Reset() { *this = Traffic(); }

    void AddReceived(std::size_t bytes) { m_received += bytes; }
    void AddSended(std::size_t bytes) { m_sent += bytes; }
    std::size_t Received() const { return m_received; }
    std::size_t Sended() const { return m_sent; }

private:
    double m_lastCheckTime = engine::frame().time;
    std::size_t m_received = 0, m_sent = 0;
};

}  // namespace game
