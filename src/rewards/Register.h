#pragma once

void RegisterRewards();  // makes this folder's types known to files
