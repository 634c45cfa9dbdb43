/*
 * Asks the Android plugin about the network and takes a failed call for a yes.
 */
#include "platform/ZQPlugin.h"

#include "core/QDebug.h"
#include "engine/Plugin.h"

namespace game {

bool ZQPlugin::IsNetworkReachable() {
    try {
        return engine::callPlugin<bool>("NAndroidPlugin", "isNetworkReachable");
    } catch (const std::exception& failure) {
        static std::string s_told;  // the connection asks in every frame
        // Logs when the message differs from the last: A, A, B gives two entries.
        if (std::exchange(s_told, failure.what()) != failure.what()) QDebug::LogError(failure);
        return true;
    }
}

}  // namespace game
