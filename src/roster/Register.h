#pragma once

void RegisterRoster();  // makes this folder's types known to files
