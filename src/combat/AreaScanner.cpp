#include "combat/AreaScanner.h"
#include "combat/HittableTargetManager.h"
#include "combat/RPGCollider.h"

void AreaScanner::Describe(Description& scanner) { scanner.Fields<&AreaScanner::ScanTeam, &AreaScanner::Collider>(); }

void AreaScanner::Scan() {
    AreaScannerJobHandler* handler = AreaScannerJobHandler::Instance();
    if (!handler || std::ranges::count(handler->_waiting, this, &Ref<AreaScanner>::Get)) return;
    handler->_waiting.emplace_back(this);
}

void AreaScannerJobHandler::OnFixedStep() {
    if (_waiting.empty()) return;
    std::swap(_waiting, _scanning);  // whoever asks from now on waits for the next step
    _found.clear();
    for (AreaScanner& scanner : Living(_scanning)) {
        if (!scanner.Object().IsActiveInScene() || !scanner.Collider) continue;
        const TargetField& field = HittableTargetManager::Field(scanner.ScanTeam);
        for (const size_t number : field.Touching(Outline::Of(*scanner.Collider, scanner.WorldPosition())))
            _found.push_back({scanner, &field, number});
    }
    for (size_t i = _found.size(); i-- > 0;)
        if (const auto [scanner, field, number] = _found[i]; scanner)
            if (HittableTarget* target = field->Get(number)) scanner->FoundOverlappingTarget.Raise(*target);
    _scanning.clear();
}
