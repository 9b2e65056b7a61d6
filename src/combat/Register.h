#pragma once

void RegisterCombat();  // makes this folder's types known to files
