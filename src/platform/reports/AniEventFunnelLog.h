// On an animated object: its animation tells by a number that the player has come to one of the funnel's steps.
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

    std::string arr_Funnel_ID;  // their ids, as the template's file has them: "[100001, 100002]"
    int n_LastPlayKind = 0;     // the last one that was told
    void AniEventSendFunnelLog(int playNum);
};

}  // namespace game
