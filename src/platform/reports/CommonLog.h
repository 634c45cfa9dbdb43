// Describes the device and the build to the servers. Unknown values are empty.
#pragma once
#include <string>

#include "core/text/JsonRecord.h"

namespace game {

struct CommonLog {
    std::string GameVersion;
    int OS_ID = 0;
    std::string OS_Version, Game_Account_Name, Device_ID, Device_Model, Tracker_Account_ID, AD_ID, Game_Sub_User_Name;
    int Market_ID = 0, PG_ID = 0;
    std::string App_ID;
    Json Log_Sdk_Version;  // always null
    JSON_RECORD(GameVersion, OS_ID, OS_Version, Game_Account_Name, Device_ID, Device_Model, Tracker_Account_ID, AD_ID,
                Game_Sub_User_Name, Market_ID, PG_ID, App_ID, Log_Sdk_Version)
};

}  // namespace game
