#include "engine/VideoPlayer.h"

#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Frame.h"

namespace engine {

// In seconds; 0: there is no such film. The length of a real film isn't read: it counts as 20 seconds.
static double LengthOf(const std::string& file) {
    std::ifstream stream(file);
    if (!stream) return 0;
    const auto facts = nlohmann::json::parse(stream, nullptr, false);
    return facts.is_object() ? std::max(facts.value("seconds", 20.0), 0.1) : 20;
}

void VideoPlayer::play() {
    m_playing = true;
    m_time = m_length = 0;
}
void VideoPlayer::stop() {
    m_playing = false;
    m_time = m_length = 0;
}

void VideoPlayer::update() {
    if (!m_playing) return;
    if (!isPrepared()) {
        m_length = LengthOf(file);
        return;
    }
    m_time += frame().delta;
    if (m_time < m_length) return;
    m_time = loop ? std::fmod(m_time, m_length) : m_length;
    m_playing = loop;
    onEnd();
}

}  // namespace engine
