#pragma once

void RegisterSavedProgress();  // makes this folder's types known to files
