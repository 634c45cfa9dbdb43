/*
 * Wraps the dlopen family; a null library gives null or false instead of reaching the system.
 */
#include "core/system/NativeDll.h"

#include <dlfcn.h>

#include "core/QDebug.h"

namespace game {

void* NativeDll::LoadLibrary(const std::string& fileName) {
    // RTLD_NOW resolves all functions at once, so an unusable library fails here and not in a
    // later call.
    return dlopen(fileName.c_str(), RTLD_NOW | RTLD_LOCAL);
}
void* NativeDll::GetProcAddress(void* library, const std::string& procedureName) {
    return library ? dlsym(library, procedureName.c_str()) : nullptr;
}
bool NativeDll::FreeLibrary(void* library) {
    return library && dlclose(library) == 0;
}
void NativeDll::LogMissing(const std::string& procedureName) {
    QDebug::LogError("Can't find a Dll method {0}", procedureName);
}

}  // namespace game
