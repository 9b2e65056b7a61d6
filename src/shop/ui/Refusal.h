#pragma once

enum class ResourceType;

// A press that changes nothing says why, with a toast and a sound.
void Refuse(const std::string& why);
void RefuseForShortage(ResourceType currency);
