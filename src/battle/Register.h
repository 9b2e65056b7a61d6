#pragma once

void RegisterBattle();  // makes this folder's types known to files
