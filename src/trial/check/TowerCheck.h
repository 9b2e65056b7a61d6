#pragma once

// Reports every tower that the game couldn't tell from another, wouldn't find or couldn't name, with its file and line.
void CheckTowers();
