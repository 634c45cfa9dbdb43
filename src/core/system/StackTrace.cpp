#include "core/system/StackTrace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <sstream>

namespace game::Util {

static void Describe(std::ostream& text, void* place) {
    Dl_info info{};
    if (!dladdr(place, &info)) {
        text << place;
    } else if (info.dli_sname) {
        const std::unique_ptr<char, void (*)(void*)> name(
            abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), std::free);
        text << (name ? name.get() : info.dli_sname);
    } else {  // no symbol: an offset for addr2line
        text << info.dli_fname << " +" << std::hex << std::showbase
             << static_cast<char*>(place) - static_cast<char*>(info.dli_fbase);
    }
}

std::string MakeStackTrace(int startIndex) {
    void* frames[100];
    void** const end = frames + ::backtrace(frames, static_cast<int>(std::size(frames)));
    void** frame = std::find(frames, end, __builtin_return_address(0));  // begins with the caller of this function
    std::ostringstream text;
    for (frame += std::clamp<std::ptrdiff_t>(startIndex, 0, end - frame); frame != end; ++frame) {
        if (text.tellp() > 0) text << '\n';
        Describe(text, static_cast<char*>(*frame) - 1);  // an address in the call, not the one it returns to
    }
    return std::move(text).str();
}

}  // namespace game::Util
