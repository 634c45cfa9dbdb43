#include "platform/shop/PaymentManager.h"

#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "model/User.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/servers/S3URL.h"

namespace game {

// The store that this build is for, as the servers count them.
struct StoreIDs {
    ZQCorvaneSettings::Market store;
    int Market_ID, PG_ID;
};
static constexpr StoreIDs GetStoreIDs() {
    using enum ZQCorvaneSettings::Market;
    for (const StoreIDs& ids : {StoreIDs{APPLE_STORE, 2, 2}, {GOOGLE, 1, 1}, {ONESTORE, 5, 5}, {PG_CORVANE, 33, 34}}) {
        if (ids.store == ZQCorvaneSettings::LAUNCH_STORE) return ids;
    }
    return {};
}

CommonLog PaymentManager::GetCommonLogInfo() {
    const BS_PlayerSettings& player = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>();
    CommonLog log{.GameVersion = player.bundleVersion,
                  .OS_ID = 1,
                  .Game_Sub_User_Name = std::to_string(User::UserID()),
                  .Market_ID = GetStoreIDs().Market_ID,
                  .PG_ID = GetStoreIDs().PG_ID,
                  .App_ID = player.bundleIdentifier};
    if (LocalData::AccountNo != 0) log.Game_Account_Name = std::to_string(LocalData::AccountNo);
    if (S3URL::IsCorvaneTarcker()) {
        log.OS_Version = CorvaneTracker::GetDeviceOsVersion();
        log.Device_ID = CorvaneTracker::GetDeviceUDID();
        log.Device_Model = CorvaneTracker::GetDeviceModel();
        log.AD_ID = CorvaneTracker::GetDeviceADID();
    }
    if (S3URL::IsAppflyer()) log.Tracker_Account_ID = CorvaneTrackerManager::GetAppsflyerID();
    return log;
}

}  // namespace game
