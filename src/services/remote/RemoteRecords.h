#pragma once
#include "toolkit/studio/StudioHelper.h"
#include <span>

// The way from the text of one remote key to what it tunes. docs/remote-values.json has an example of each.
struct RemoteRecord {
    RemoteConfigType key;
    // Names count without their case, and a member that the text leaves out takes its default. Throws, having changed
    // nothing, when the text is no good; "null" changes nothing either.
    void (*OnReceiveResponse)(const Node& text);
};

std::span<const RemoteRecord> RemoteRecords();  // in the order in which they are applied
std::string MainShopAsRemoteText();             // what the shop asks and gives today
