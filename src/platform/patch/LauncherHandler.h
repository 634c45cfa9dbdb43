// Stands between a patch run and the player: shows the progress, gives consent to downloads, and learns how the run
// ended. The run proceeds in the handler's frames. This base class agrees to everything; the game uses
// LauncherHandlerCustom.
#pragma once
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "engine/SceneObject.h"
#include "platform/patch/Status.h"

namespace game::QPatch {

enum class Consent { Awaited, Given, Refused };

struct ClientInfo {  // what the patch server says about the newest client
    int bundleVersion = 0;
};

class LauncherHandler : public engine::Component {
public:
    // Returns the only handler of class T. It survives the loading of scenes.
    template <class T>
    static T& CreateInstance() {
        const std::string name = "@" + engine::plainName(typeid(T));
        engine::SceneObject* host = engine::findObject(name);
        if (!host) host = new engine::SceneObject(name);
        host->keepOnLoad = true;
        return host->getOrAdd<T>();
    }

    Consent taskResult = Consent::Awaited;

    virtual void OnStart() { taskResult = Consent::Awaited; }     // a run begins
    virtual void OnProcessAtMainThread(const Status&) {}          // when the status has changed
    virtual void OnCheckStart() { taskResult = Consent::Given; }  // in each frame until taskResult is set
    virtual void SetEdgeURL(std::string&) {}                      // may choose another server for the packs
    virtual void OnStartDownloadPack(const std::string&, int) {}  // name and number of the pack
    virtual void OnEndDownloadPack(const std::string&, int) {}
    virtual void OnStartInstallPack(const std::string&, int) {}
    virtual void OnEndInstallPack(const std::string&, int) {}
    virtual void OnEndPrepack() {}  // all prepacks are installed, or there are none
    virtual void OnErrorFileVerifier(const std::vector<std::string>&) {}
    virtual bool OnCheckFinalClientVersion(const ClientInfo&) { return true; }
    virtual void OnFinish(ERRORLEVEL, const std::string&, Launcher_TaskUnique) {}

    void update() override;

private:
    long m_seenChanges = 0;
    std::string m_logged;
};

}  // namespace game::QPatch
