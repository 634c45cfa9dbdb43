// Stands between a patch run and the player: hears of the progress, is asked for consent and told of the end. The run
// lives in its frames. This one agrees to everything; the game's is LauncherHandlerCustom.
#pragma once
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "engine/SceneObject.h"
#include "platform/patch/Status.h"

namespace game::QPatch {

enum class Consent { Awaited, Given, Refused };

struct ClientInfo {  // what the patch server knows of the newest client
    int bundleVersion = 0;
};

class LauncherHandler : public engine::Component {
public:
    // The one of this class. It survives the loading of scenes.
    template <class T>
    static T& CreateInstance() {
        const std::string name = "@" + engine::plainName(typeid(T));
        engine::SceneObject* host = engine::findObject(name);
        if (!host) host = new engine::SceneObject(name);
        host->keepOnLoad = true;
        return host->getOrAdd<T>();
    }

    Consent taskResult = Consent::Awaited;

    virtual void OnStart() { taskResult = Consent::Awaited; }     // of a run
    virtual void OnProcessAtMainThread(const Status&) {}          // when it has changed
    virtual void OnCheckStart() { taskResult = Consent::Given; }  // in each frame until there is an answer
    virtual void SetEdgeURL(std::string&) {}                      // may choose another server for the packs
    virtual void OnStartDownloadPack(const std::string&, int) {}  // its name and number
    virtual void OnEndDownloadPack(const std::string&, int) {}
    virtual void OnStartInstallPack(const std::string&, int) {}
    virtual void OnEndInstallPack(const std::string&, int) {}
    virtual void OnEndPrepack() {}  // what the game needs to start is there
    virtual void OnErrorFileVerifier(const std::vector<std::string>&) {}
    virtual bool OnCheckFinalClientVersion(const ClientInfo&) { return true; }
    virtual void OnFinish(ERRORLEVEL, const std::string&, Launcher_TaskUnique) {}

    void update() override;

private:
    long m_seenChanges = 0;
    std::string m_logged;
};

}  // namespace game::QPatch
