/*
 * Collects the addresses of the known targets into parallel lists, where one index means the same
 * target in each list.
 */
#include "data/settings/BS_ServerInfo.h"

#include "data/settings/NDataReader.h"

namespace game {

void BS_ServerInfo::Load(const NDataReader& reader) {
    for (const char* target : {"DEV_TARGET", "QA_TARGET", "PARTNER_REVIEW_1_TARGET", "PARTNER_REVIEW_2_TARGET",
                               "REVIEW_1", "REVIEW_2", "LIVE_TARGET", "LIVEBACKUP_TARGET"}) {
        const NDataSection servers = reader[target];
        // A target without a section takes no index, so positions in the lists don't match
        // positions in the names above.
        if (!servers) continue;
        AuthServerIP.push_back(servers["authserver"]);
        GameServerIP.push_back(servers["gameserver"]);
        WasServerURL.push_back(servers["waserver"]);
        PatchAOS.push_back(servers["patchrootAOS"]);
        PatchIOS.push_back(servers["patchrootIOS"]);
        CorvaneURL.push_back(servers["corvaneURL"]);
    }
}

}  // namespace game
