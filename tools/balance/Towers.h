#pragma once

// Prints what one pass of a ball is worth to each of these kinds ("Turret"; none: to all). Answers whether every damage
// tower keeps up with the others of its rarity that were played, and outdoes none by too much.
bool ReportTowers(int waves, const std::vector<std::string>& kinds);
