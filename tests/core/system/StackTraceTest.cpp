/*
 * Takes two stack traces inside a listener and checks that skipping frames only removes lines from
 * the top.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/system/StackTrace.h"

namespace game {
namespace {

TEST(StackTrace, NamesCallersFromAFrameOn) {
    std::string whole, later;
    EventDispatchHandler dispatcher;
    dispatcher.AttachListener({[&](std::string_view, const EventParam&) {
                                  whole = Util::MakeStackTrace();
                                  later = Util::MakeStackTrace(1);
                              }},
                              eEventPriority::Normal, {"EVENT"});
    dispatcher.InvokeEvent("EVENT");
    // Both traces come from the same listener, so they differ only in the first line, which the
    // second leaves out.
    EXPECT_EQ(whole.substr(whole.find('\n') + 1), later);
    EXPECT_NE(later.find("game::EventDispatchHandler::InvokeEvent("), later.npos) << later;
    EXPECT_EQ(Util::MakeStackTrace(1000), "");
}

}  // namespace
}  // namespace game
