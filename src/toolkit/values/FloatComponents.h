#pragma once
#include "toolkit/values/PersistentFloat.h"

// Small pieces that templates put together around a PersistentFloat.

enum class Comparison { EqualTo, NotEqualTo, GreaterThan, GreaterThanEqualTo, LessThan, LessThanEqualTo };

class PersistentFloatCompare : public Component {
public:
    static void Describe(Description& compare);
    void Compare();
    void Match() { MatchedComparison.Raise(); }
    void UnMatch() { UnMatchedComparison.Raise(); }
    WiredEvent<> MatchedComparison, UnMatchedComparison;

private:
    void OnWake() override;
    bool IsMatched() const;
    bool _compareOnModification = true, _compareOnAwake = true;
    Ref<PersistentFloat> _persistentFloat, _comparedWith;
    Comparison _comparison = Comparison::EqualTo;
};

// Passes the number on: when it starts, and then at each change.
class PersistentFloatConnector : public Component {
public:
    static void Describe(Description& connector);
    void RefreshData() { RefreshedData.Raise(_persistentFloat->Value()); }
    WiredEvent<float> RefreshedData;

private:
    void OnStart() override;
    Ref<PersistentFloat> _persistentFloat;
    bool _refreshOnlyOnStart = false;
};

// Changes the number by what an event brings. Does nothing while it is switched off.
class PersistentFloatModifierDynamic : public Component {
public:
    static void Describe(Description& modifier);
    void SetAs(float value) { Change(value); }
    void Add(float value) { Change(_persistentFloat->Value() + value); }
    void Subtract(float value) { Change(_persistentFloat->Value() - value); }
    void Multiply(float value) { Change(_persistentFloat->Value() * value); }
    void Divide(float value) { Change(_persistentFloat->Value() / value); }

private:
    void Change(float value) {
        if (IsEnabled()) _persistentFloat->SetValue(value);
    }
    Ref<PersistentFloat> _persistentFloat;
};

// Changes one number by another, and tells by how much.
class PersistentFloatModifierStatic : public Component {
public:
    static void Describe(Description& modifier);
    void SetAs() { Change(_modifier->Value()); }
    void Add() { Change(_modifiedData->Value() + _modifier->Value()); }
    void Subtract() { Change(_modifiedData->Value() - _modifier->Value()); }
    void Multiply() { Change(_modifiedData->Value() * _modifier->Value()); }
    void Divide() { Change(_modifiedData->Value() / _modifier->Value()); }
    void Modified(float value) { OnModified.Raise(value); }
    WiredEvent<float> OnModified;

private:
    void Change(float value);
    Ref<PersistentFloat> _modifiedData, _modifier;
};

// Works something out of two numbers and passes it on; neither changes.
class PersistentFloatOperation : public Component {
public:
    static void Describe(Description& operation);
    void Add() { Add(_operandB->Value()); }
    void Subtract() { Subtract(_operandB->Value()); }
    void Multiply() { Multiply(_operandB->Value()); }
    void DivideBy() { DivideBy(_operandB->Value()); }
    void Add(float value) { OnResult.Raise(_operandA->Value() + value); }
    void Subtract(float value) { OnResult.Raise(_operandA->Value() - value); }
    void Multiply(float value) { OnResult.Raise(_operandA->Value() * value); }
    void DivideBy(float value) { OnResult.Raise(_operandA->Value() / value); }
    WiredEvent<float> OnResult;

private:
    Ref<PersistentFloat> _operandA, _operandB;
};
