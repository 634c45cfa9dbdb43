/*
 * Compares the film's time with the next entry of the table in each loop, shows its text for
 * OFFSET_TIME, and closes the window after the last one has gone.
 */
#include "ui/video/GUI_VideoTalk.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_VIDEO_TEXT.h"
#include "engine/Named.h"
#include "ui/video/VideoManager.h"

namespace game {

void GUI_VideoTalk::OnOpened(const Param&) {
    Show(m_go_LabelRoot.get(), false);
    m_next = 0;
    m_hidesAt = 0;
}

void GUI_VideoTalk::OnLoop() {
    const double time = VideoManager::Instance().CurrentVideo()->time();
    const auto* const texts = CLIENT_VIDEO_TEXT::Instance().GetTABLE(m_param.m_Name);
    // The shorter list sets the end, so m_next fits both. Without a table the window closes at
    // once.
    if (texts && m_next < std::min(texts->PointTime.size(), texts->PointTextKey.size())) {
        // Only the next entry is looked at, so the times have to ascend.
        if (time >= texts->PointTime[m_next]) {
            m_lbl_Text->text = Util::Text(texts->PointTextKey[m_next++]);
            m_hidesAt = time + CLIENT_VIDEO_TEXT::OFFSET_TIME;
        }
    } else if (m_hidesAt == 0) {
        return Close();
    }
    if (time >= m_hidesAt) m_hidesAt = 0;
    Show(m_go_LabelRoot.get(), m_hidesAt > 0);
}

static const Named<GUI_VideoTalk> s_named;

}  // namespace game
