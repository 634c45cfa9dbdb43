#include "engine/Bound.h"
#include "engine/Named.h"
#include "requests/FunnelLog.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/system/GUIScene.h"

namespace game {

// Shows a talk when an event of the animation asks for it, and closes the window when the talk is over.
class AniEventTalk final : public Component {
public:
    static void describe(Class<AniEventTalk>& c) {
        c.message<&AniEventTalk::AniAniEventTalkPlay>("AniAniEventTalkPlay");
    }
    // The talk to show for each event number. 0: the talk is over.
    Setting<std::vector<std::int64_t>> arr_NoticeKind{"arr_NoticeKind"};

    void AniAniEventTalkPlay(int playNum) {
        constexpr std::int64_t kLastOfIntro = 401, kIntroTold = 400010;
        if (playNum < 0 || std::cmp_greater_equal(playNum, arr_NoticeKind->size())) return;
        const std::int64_t kind = arr_NoticeKind->at(static_cast<std::size_t>(playNum));
        if (kind == 0) {
            GUIScene::Instance()->CloseDisplay<GUI_Talk>();
            if (m_lastPlayKind == kLastOfIntro) Util::SendFunnelLog(kIntroTold);
        }
        m_lastPlayKind = kind;
        auto talks = GUI_Talk::TalksOf(kind);
        if (!talks.empty()) Open<GUI_Talk>({.talks = std::move(talks), .uiType = GUI_Talk::UI_TYPE::FORCE});
    }

private:
    std::int64_t m_lastPlayKind = 0;
};
static const Named<AniEventTalk> s_named;

}  // namespace game
