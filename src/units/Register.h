#pragma once

void RegisterUnits();  // makes this folder's types known to files
