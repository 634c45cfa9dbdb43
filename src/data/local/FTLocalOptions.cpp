/*
 * Keeps the options in a map and, as JSON, in five stored texts, so that a change rewrites just
 * one of them. `Load` splits the texts into a queue and reads one entry per frame into the map.
 * `Get`, `Set` and `Remove` first empty that queue, so they give full results even while `Load` is
 * still waiting.
 */
#include "data/local/FTLocalOptions.h"

#include <deque>

#include "core/containers/HashMap.h"
#include "core/text/JsonRecord.h"
#include "core/text/Text.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"

namespace game {

static constexpr std::chrono::minutes DATA_REMAIN_TIME(1440);
static constexpr char STR_DELIM_OBJ = '@';  // after each option

struct StoredProperty : FTLocalOptions::Property {
    JSON_RECORD(ID, EndTm, AlarmMute)
};

static HashMap<std::uint64_t, StoredProperty> s_options;
static std::deque<std::string> s_unread;  // options that `Load` hasn't read yet

// ID 12 gives 12 % 5 = 2, the third slot. With another number of slots, IDs would move and `Save`
// would leave their old copies behind.
static CacheValue<std::string>& Slot(std::uint64_t ID) {
    static CacheValue<std::string>* const slots[] = {&LocalData::FTLocalOptions01, &LocalData::FTLocalOptions02,
                                                     &LocalData::FTLocalOptions03, &LocalData::FTLocalOptions04,
                                                     &LocalData::FTLocalOptions05};
    return *slots[ID % std::size(slots)];
}

static std::uint64_t Minutes(DateTime time) {
    return static_cast<std::uint64_t>(std::chrono::floor<std::chrono::minutes>(time).time_since_epoch().count());
}

// The queue must not be empty. An option that has ended or can't be parsed is dropped, but its
// text stays in the slot until the next `Save` there.
static void ReadNext() {
    const auto option = Util::JsonToObject<StoredProperty>(s_unread.front());
    s_unread.pop_front();
    if (option && option->EndTm >= Minutes(RealTimer::UtcNow())) s_options.emplace(option->ID, *option);
}
// Reads the remaining options at once: callers can't wait for `Load`, and a slot is always written as a whole.
static auto& AllOptions() {
    while (!s_unread.empty()) ReadNext();
    return s_options;
}

const FTLocalOptions::Property* FTLocalOptions::Get(std::uint64_t ID) {
    const auto found = AllOptions().find(ID);
    return found == s_options.end() ? nullptr : &found->second;
}

void FTLocalOptions::Set(std::uint64_t ID, const std::function<void(Property&)>& change) {
    StoredProperty option;
    if (const Property* const known = Get(ID)) {
        static_cast<Property&>(option) = *known;
    } else {
        option.ID = ID;
        // Set once, 24 hours ahead; later changes to the option keep this end.
        option.EndTm = Minutes(RealTimer::UtcNow() + DATA_REMAIN_TIME);
    }
    change(option);
    // 0 is also what a missing option means, so it isn't stored.
    if (option.AlarmMute == 0) return Remove(ID);
    s_options.insert_or_assign(ID, option);
    Save(ID);
}

void FTLocalOptions::Remove(std::uint64_t ID) {
    if (AllOptions().erase(ID) > 0) Save(ID);
}

void FTLocalOptions::Save(std::uint64_t ID) {
    std::string text;
    for (const auto& [otherID, option] : s_options) {
        if (&Slot(otherID) == &Slot(ID)) text += Util::ObjectToJson(option) + STR_DELIM_OBJ;
    }
    Slot(ID) = text;
}

engine::Routine FTLocalOptions::Load() {
    s_options.clear();
    s_unread.clear();
    for (std::uint64_t slot = 0; slot < 5; ++slot) {
        for (const std::string_view option : Split(Slot(slot).Value(), STR_DELIM_OBJ)) {
            // `Save` puts the delimiter after the last option too, which leaves an empty part.
            if (!option.empty()) s_unread.emplace_back(option);
        }
    }
    while (!s_unread.empty()) {
        co_await engine::endOfFrame();
        // Another call may have emptied the queue during the wait.
        if (!s_unread.empty()) ReadNext();
    }
}

}  // namespace game
