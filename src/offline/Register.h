#pragma once

void RegisterOffline();  // makes this folder's types known to files
