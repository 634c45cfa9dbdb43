// Looks up functions of native libraries by name at run time.
//     double (*cosine)(double) = nullptr;
//     if (NativeDll::SetFieldFunction(cosine, library, "cos")) …
#pragma once
#include <string>

namespace game::NativeDll {

void* LoadLibrary(const std::string& fileName);  // null when it can't be loaded
void* GetProcAddress(void* library, const std::string& procedureName);
bool FreeLibrary(void* library);
void LogMissing(const std::string& procedureName);

template <class F>
F* GetFunction(void* library, const std::string& procedureName) {
    return reinterpret_cast<F*>(GetProcAddress(library, procedureName));
}
template <class F>
bool SetFieldFunction(F*& field, void* library, const std::string& procedureName) {
    F* const found = GetFunction<F>(library, procedureName);
    if (!found) {
        LogMissing(procedureName);
        return false;
    }
    field = found;
    return true;
}

}  // namespace game::NativeDll
