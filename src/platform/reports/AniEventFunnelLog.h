// On an animated object: the animation calls it with the number of a funnel step that the player has reached.
#pragma once
#include <string>

#include "engine/Component.h"

namespace game {

class AniEventFunnelLog final : public engine::Component {
public:
    static void describe(engine::Class<AniEventFunnelLog>& c) {
        c.reads<&AniEventFunnelLog::arr_Funnel_ID>("arr_Funnel_ID");
        c.message<&AniEventFunnelLog::AniEventSendFunnelLog>("AniEventSendFunnelLog");
    }

    std::string arr_Funnel_ID;  // ids of the steps, as the template's file has them: "[100001, 100002]"
    int n_LastPlayKind = 0;     // id of the last step that was reported
    void AniEventSendFunnelLog(int playNum);
};

}  // namespace game
