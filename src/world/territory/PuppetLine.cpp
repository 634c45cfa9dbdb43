/*
 * Keeps at most one speech plate open per PuppetLine. Say ends the previous line, opens a plate on
 * the speaker's view and starts a timer that closes it, while End stops the timer and closes the
 * plate early.
 */
#include "world/territory/PuppetLine.h"

#include <algorithm>

#include "world/WorldPlates.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

static void Close(PuppetView& speaker) {
    if (WorldPlates* const plates = WorldPlates::Instance()) plates->Close<Plate::PuppetTalk>(&speaker);
}

void PuppetLine::Say(SceneObject& speaker, const ObjID& id, const std::string& text, double seconds) {
    Say(speaker, id, text, seconds, {});
}
void PuppetLine::Say(SceneObject& speaker, const ObjID& id, const std::string& text, double seconds, const Look& look) {
    End();
    WorldPlates* const plates = WorldPlates::Instance();
    // The old line has already ended, so an empty text just silences the speaker.
    if (!plates || text.empty()) return;
    PuppetView& view = PuppetView::At(speaker, id);
    plates->Open(
        &view, Plate::PuppetTalk{.Message = text, .Size = look.size, .isBigBG = look.isBig, .isOffset = look.isOffset});
    m_speaker = view;
    m_end = after(std::max(seconds, 1.0), {view, [&view] { Close(view); }});
}
void PuppetLine::End() {
    // Read first, because IsSaid() asks the very timer that the next line ends.
    const bool isSaid = IsSaid();
    m_end.end();
    if (const auto speaker = std::exchange(m_speaker, {}); speaker && isSaid) Close(*speaker);
}

}  // namespace game
