#pragma once

void RegisterConfig();  // makes this folder's types known to files
