using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Tarnwick.Tests.SideBySide", "Tarnwick.Tests")]
[assembly: TestCollectionOrderer("Tarnwick.Tests.LongestFirst", "Tarnwick.Tests")]

namespace Tarnwick.Tests;

/// <summary>
/// Lets every test run beside every other. The library runs those of one class in a row, and whoever waits for the tests would wait for
/// the class that plays a whole adventure three times.
/// </summary>
public sealed class SideBySide(IMessageSink messages) : XunitTestFramework(messages)
{
    protected override ITestFrameworkDiscoverer CreateDiscoverer(IAssemblyInfo assemblyInfo) =>
        new Discoverer(assemblyInfo, SourceInformationProvider, DiagnosticMessageSink);

    private sealed class Discoverer(IAssemblyInfo assembly, ISourceInformationProvider source, IMessageSink diagnostics)
        : XunitTestFrameworkDiscoverer(assembly, source, diagnostics)
    {
        protected override bool FindTestsForMethod(
            ITestMethod testMethod, bool includeSourceInformation, IMessageBus messageBus, ITestFrameworkDiscoveryOptions discoveryOptions)
        {
            using var apart = new Apart(messageBus, DiagnosticMessageSink, discoveryOptions);
            return base.FindTestsForMethod(testMethod, includeSourceInformation, apart, discoveryOptions);
        }
    }

    /// <summary>Passes on each found case as the only one of its collection: collections run side by side.</summary>
    private sealed class Apart(IMessageBus next, IMessageSink diagnostics, ITestFrameworkDiscoveryOptions options) : IMessageBus
    {
        public bool QueueMessage(IMessageSinkMessage message)
        {
            // Other kinds than plain ones, such as cases that can't be told apart beforehand, stay with their class.
            if (message is not TestCaseDiscoveryMessage { TestCase: XunitTestCase found } || found.GetType() != typeof(XunitTestCase))
            {
                return next.QueueMessage(message);
            }

            ITestClass old = found.TestMethod.TestClass;
            var collection = new TestCollection(old.TestCollection.TestAssembly, null, old.TestCollection.DisplayName);
            var method = new TestMethod(new TestClass(collection, old.Class), found.TestMethod.Method);
            return next.QueueMessage(new TestCaseDiscoveryMessage(new XunitTestCase(
                diagnostics, options.MethodDisplayOrDefault(), options.MethodDisplayOptionsOrDefault(), method, found.TestMethodArguments)
            {
                SourceInformation = found.SourceInformation,
            }));
        }

        public void Dispose()
        {
        }
    }
}
