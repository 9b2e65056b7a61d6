#pragma once

void RegisterEngine();  // makes the engine's types known to files
