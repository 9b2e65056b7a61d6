#include "toolkit/values/FloatComponents.h"

void PersistentFloatCompare::Describe(Description& compare) {
    using Self = PersistentFloatCompare;
    compare.Fields<&Self::_compareOnModification, &Self::_compareOnAwake, &Self::_comparison, &Self::MatchedComparison,
                   &Self::UnMatchedComparison>();
    compare.Required<&Self::_persistentFloat, &Self::_comparedWith>();
    compare.Operations<&Self::Compare, &Self::Match, &Self::UnMatch>();
}

void PersistentFloatCompare::OnWake() {
    if (_compareOnModification) _persistentFloat->ModifiedData.Add<&PersistentFloatCompare::Compare>(this);
    if (_compareOnAwake) Compare();
}

bool PersistentFloatCompare::IsMatched() const {
    const float a = _persistentFloat->Value(), b = _comparedWith->Value();
    switch (_comparison) {
    case Comparison::EqualTo: return a == b;
    case Comparison::NotEqualTo: return a != b;
    case Comparison::GreaterThan: return a > b;
    case Comparison::GreaterThanEqualTo: return a >= b;
    case Comparison::LessThan: return a < b;
    case Comparison::LessThanEqualTo: return a <= b;
    }
    return false;
}
void PersistentFloatCompare::Compare() { IsMatched() ? Match() : UnMatch(); }

void PersistentFloatConnector::Describe(Description& connector) {
    connector.Required<&PersistentFloatConnector::_persistentFloat>();
    connector.Fields<&PersistentFloatConnector::_refreshOnlyOnStart, &PersistentFloatConnector::RefreshedData>();
    connector.Operations<&PersistentFloatConnector::RefreshData>();
}
void PersistentFloatConnector::OnStart() {
    if (!_refreshOnlyOnStart) _persistentFloat->ModifiedData.Add<&PersistentFloatConnector::RefreshData>(this);
    RefreshData();
}

void PersistentFloatModifierDynamic::Describe(Description& modifier) {
    using Self = PersistentFloatModifierDynamic;
    modifier.Required<&Self::_persistentFloat>();
    modifier.Operations<&Self::SetAs, &Self::Add, &Self::Subtract, &Self::Multiply, &Self::Divide>();
}

void PersistentFloatModifierStatic::Describe(Description& modifier) {
    using Self = PersistentFloatModifierStatic;
    modifier.Required<&Self::_modifiedData, &Self::_modifier>();
    modifier.Fields<&Self::OnModified>();
    modifier.Operations<&Self::SetAs, &Self::Add, &Self::Subtract, &Self::Multiply, &Self::Divide, &Self::Modified>();
}
void PersistentFloatModifierStatic::Change(float value) {
    if (!IsEnabled()) return;
    _modifiedData->SetValue(value);
    OnModified.Raise(_modifier->Value());
}

void PersistentFloatOperation::Describe(Description& operation) {
    using Self = PersistentFloatOperation;
    operation.Required<&Self::_operandA>();
    operation.Fields<&Self::_operandB, &Self::OnResult>();
    constexpr void (Self::* withoutValue[])() = {&Self::Add, &Self::Subtract, &Self::Multiply, &Self::DivideBy};
    constexpr void (Self::* withValue[])(float) = {&Self::Add, &Self::Subtract, &Self::Multiply, &Self::DivideBy};
    operation.Operations<withoutValue[0], withoutValue[1], withoutValue[2], withoutValue[3], withValue[0], withValue[1],
                         withValue[2], withValue[3]>();
}
