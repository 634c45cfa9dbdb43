/*
 * Keeps a table of callable methods, first by class name and then by method name. Code fills it
 * with setPlugin, callPluginMethod looks a method up and runs it, and answerObject takes the other
 * direction: it posts a text that is later sent to a scene object.
 */
#include "engine/Plugin.h"

#include "engine/Frame.h"
#include "engine/FrameSteps.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"

namespace engine {

static std::map<std::string, std::map<std::string, PluginMethod, std::less<>>, std::less<>> s_plugins;

void resetPlugins() {
    s_plugins.clear();
}

void setPlugin(std::string className, std::map<std::string, PluginMethod, std::less<>> methods) {
    if (methods.empty()) {
        s_plugins.erase(className);
    } else {
        s_plugins.insert_or_assign(std::move(className), std::move(methods));
    }
}

PluginValue callPluginMethod(std::string_view className, std::string_view method, const PluginArguments& arguments) {
    const auto plugin = s_plugins.find(className);
    if (plugin == s_plugins.end()) throw std::runtime_error("no plugin " + std::string(className));
    const auto found = plugin->second.find(method);
    if (found == plugin->second.end()) {
        throw std::runtime_error(std::string(className).append(" has no method ").append(method));
    }
    const PluginMethod kept = found->second;  // the call may replace its own plugin
    return kept(arguments);
}

void answerObject(std::string objectName, std::string message, std::string text) {
    // The object is looked up only when the posted step runs, so one that is gone by then is
    // skipped silently. One that exists but doesn't take the message is logged.
    post([objectName = std::move(objectName), message = std::move(message), text = std::move(text)] {
        SceneObject* const object = findObject(objectName);
        if (object && !object->send(message, text)) log(objectName + " takes no answer " + message);
    });
}

}  // namespace engine
