// Tells whether the test's other threads still work, such as those of its servers and of the client's connections.
#pragma once

bool othersWork();     // whether one of them runs or waits for a processor
void letOthersRest();  // returns once all of them wait, so that all messages have arrived
